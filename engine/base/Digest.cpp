/*
 * Lets OpenSSL compute a digest into a buffer on the stack and spells its bytes out as text, two
 * digits for each.
 */
#include "engine/base/Digest.h"

#include <openssl/evp.h>
#include <openssl/hmac.h>

namespace {

std::string Hex(const unsigned char* bytes, unsigned count) {
    static constexpr char digits[] = "0123456789abcdef";
    std::string text;
    // The upper four bits come first, so a byte of 10 becomes "0a".
    for (unsigned i = 0; i < count; i++)
        text.append(1, digits[bytes[i] >> 4]).append(1, digits[bytes[i] & 15]);
    return text;
}

}  // namespace

std::string Md5(std::string_view text) {
    // Has room for the longest digest OpenSSL makes; count tells how many bytes were filled.
    unsigned char bytes[EVP_MAX_MD_SIZE];
    unsigned count = 0;
    EVP_Digest(text.data(), text.size(), bytes, &count, EVP_md5(), nullptr);
    return Hex(bytes, count);
}

std::string HmacSha256(std::string_view key, std::string_view text) {
    unsigned char bytes[EVP_MAX_MD_SIZE];
    unsigned count = 0;
    HMAC(EVP_sha256(), key.data(), int(key.size()),
        reinterpret_cast<const unsigned char*>(text.data()), text.size(), bytes, &count);
    return Hex(bytes, count);
}
