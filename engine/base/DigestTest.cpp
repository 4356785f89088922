/*
 * Compares both digests with published examples, which also pins down the lower-case spelling.
 */
#include "engine/base/Digest.h"

#include <gtest/gtest.h>

// The examples of RFC 1321 and RFC 4231.
TEST(Digest, AgreesWithTheStandards) {
    EXPECT_EQ(Md5(""), "d41d8cd98f00b204e9800998ecf8427e");
    EXPECT_EQ(Md5("message digest"), "f96b697d7cb7938d525a2f31aaf161d0");
    EXPECT_EQ(HmacSha256("Jefe", "what do ya want for nothing?"),
        "5bdcc146bf60754e6a042426089575c75a003f089d2739839dec58b964ec3843");
    // Checks the length alone: 32 bytes make 64 digits.
    EXPECT_EQ(HmacSha256("", "").size(), 64u);
}
