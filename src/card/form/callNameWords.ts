const words = (list: string): ReadonlySet<string> => new Set(list.trim().split(/\s+/))

/** Words in a full name that are not what its owner is called. All in lower case. */
export const CALL_NAME_WORDS = {
  titles: words(`dr mr mrs ms miss mdm madam prof ir dato dato' datuk datin haji hajah hj hjh`),
  patronymics: words('bin binti bte bt s/o d/o a/l a/p'),
  leadingGiven: words(
    'muhammad muhammed mohammad mohammed mohamad mohamed mohd muhd md nur nurul noor nor',
  ),
  /** Family names that stand first: Southern Chinese dialects, then Mandarin. */
  surnames: words(`
    ang chan cheah cheong cheung chew chia chin chong choo chow chua fong foo gan goh ho khoo khor
    koh kok kwan kwok lai lam lau lee leong leung lim loh loo low mak mok neo ng ong ooi pang phua
    poh quek seah seow sim soh tan tang tay teh teo teoh tham toh wee wong yap yeo yeoh yip yong yuen
    chen gao guo he huang li lin liu sun wang wu xu yang zhang zhao zhou zhu
  `),
  credentials: words('phd dphil mba msc bsc llb llm cfa cfp chfc clu cpa acca jp jr sr esq'),
  businessWords: words('& + and pte ltd sdn bhd llp llc inc corp company group holdings'),
}
