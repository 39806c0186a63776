import { sha256 } from '@noble/hashes/sha2.js'
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js'

/** The SHA-256 digest of a text, at once: the platform's own digest would have to be awaited. */
export const sha256Hex = (text: string): string => bytesToHex(sha256(utf8ToBytes(text)))
