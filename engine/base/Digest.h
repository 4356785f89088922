#pragma once

#include <string>
#include <string_view>

// Digests as lower-case hexadecimal texts.
std::string Md5(std::string_view text);
std::string HmacSha256(std::string_view key, std::string_view text);
