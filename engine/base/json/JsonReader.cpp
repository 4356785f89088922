/*
 * Goes through a JSON text once with the pointer `at` and puts values into the variables it is
 * given. Open, More and Key lead through lists and records; Record finds the field for each key
 * and calls its read function, which comes back to this reader for the value. Fail keeps the first
 * fault and moves `at` to the end, so the loops stop by themselves and Finish can report it.
 */
#include "engine/base/json/JsonReader.h"

#include "engine/base/Round.h"

#include <unicode/utf8.h>

#include <charconv>

namespace {

// A text that nests deeper is not ours, and must not use up the stack.
constexpr int MostDepth = 200;

bool IsDigit(char c) {
    return c >= '0' && c <= '9';
}

}  // namespace

void JsonReader::Bool(bool& value) {
    const bool yes = Word("true");
    if (!yes && !Word("false")) return Skip();
    value = yes;
}

void JsonReader::Whole(int64_t& value) {
    if (!AtNumber()) return Skip();
    // Kept for a second reading. "2.9" and "1e3" stop the whole number at '.' and 'e', and twenty
    // nines do not fit; read again as a double they give 2, 1000 and the largest int64_t.
    const char* const number = at;
    int64_t whole = 0;
    if (Digits(whole) &&
        (at == end || std::string_view(".eE").find(*at) == std::string_view::npos)) {
        value = whole;
        return;
    }
    at = number;
    double broken = 0;
    // A number beyond even a double, such as 1e999, leaves the value as it was.
    if (Digits(broken)) value = Cut(broken);
}

void JsonReader::Number(float& value) {
    if (!AtNumber()) return Skip();
    Digits(value);
}

void JsonReader::Number(double& value) {
    if (!AtNumber()) return Skip();
    Digits(value);
}

void JsonReader::Text(std::string& value) {
    if (Peek() != '"') return Skip();
    value = Quoted();
}

void JsonReader::Record(void* record, const JsonFields& fields) {
    if (!Open('{')) return;
    size_t next = 0;  // keys mostly come in the order in which they were written
    while (More('}')) {
        const std::string_view key = Key();
        size_t tried = 0;
        // Starts at the field behind the last match, so keys in order match at once. After a full
        // round without a match the key is unknown and `next` is back where it was. The count is
        // tested first, so a record without fields is never indexed.
        for (; tried < fields.size() && fields[next].name != key; tried++) {
            next = (next + 1) % fields.size();
        }
        if (tried == fields.size()) {
            Skip();
            continue;
        }
        // The key may lie in the buffer that reading the value overwrites, so it must not be used
        // after this. `place` counts bytes, hence the char pointer.
        fields[next].read(*this, static_cast<char*>(record) + fields[next].place);
        next = (next + 1) % fields.size();
    }
}

bool JsonReader::Open(char bracket) {
    if (Peek() != bracket) return Skip(), false;
    // Counts the brackets that are open now; More takes one off at the closing bracket.
    if (++depth > MostDepth) return Fail("less depth"), false;
    at++;
    first = true;
    return true;
}

bool JsonReader::More(char bracket) {
    const char next = Peek();
    if (next == bracket) {
        at++;
        depth--;
        // One flag serves all levels: whatever list or record surrounds this one now has an item,
        // so in "[[],1]" a comma must come before the 1.
        first = false;
        return false;
    }
    if (!first) {
        if (next != ',') return Fail("a comma"), false;
        at++;
    }
    first = false;
    // A closing bracket right behind a comma is not caught here: in "[1,]" the item is asked for
    // and fails, because ']' starts no value.
    return Peek() != 0 || (Fail("more"), false);
}

std::string_view JsonReader::Key() {
    if (Peek() != '"') return Fail("a key"), "";
    const std::string_view key = Quoted();
    if (Peek() != ':') return Fail("a colon"), "";
    at++;
    return key;
}

bool JsonReader::Absent() {
    return Word("null");
}

// Calls itself for what is nested. The answer of Open can be ignored: if the text is too deep,
// `at` is already at the end and More gives false.
void JsonReader::Skip() {
    const char next = Peek();
    if (next == '"') {
        Quoted();
    } else if (next == '{') {
        Open('{');
        while (More('}')) {
            Key();
            Skip();
        }
    } else if (next == '[') {
        Open('[');
        while (More(']'))
            Skip();
    } else if (AtNumber()) {
        double number;
        Digits(number);
    } else if (!Word("null") && !Word("true") && !Word("false")) {
        Fail("a value");
    }
}

bool JsonReader::Finish(std::string* error) {
    // Anything but white space behind the last value is a fault too.
    if (fault.empty() && Peek() != 0) Fail("the end");
    if (error) *error = fault;
    return fault.empty();
}

char JsonReader::Peek() {
    while (at < end && (*at == ' ' || *at == '\n' || *at == '\r' || *at == '\t'))
        at++;
    return at < end ? *at : 0;
}

bool JsonReader::Word(std::string_view word) {
    Peek();
    if (!std::string_view(at, end).starts_with(word)) return false;
    at += word.size();
    return true;
}

// A minus needs a digit behind it. This also keeps out "inf" and "nan", which std::from_chars
// would take for a float.
bool JsonReader::AtNumber() {
    const char next = Peek();
    return IsDigit(next) || (next == '-' && end - at > 1 && IsDigit(at[1]));
}

// Answers whether the number fits; it is read in any case.
template <class T> bool JsonReader::Digits(T& value) {
    // When a number is too large, from_chars leaves the value alone but still points behind the
    // digits, so reading can go on there.
    const auto [after, error] = std::from_chars(at, end, value);
    at = after;
    return error == std::errc();
}

// Without escapes the result points into the text itself, otherwise into `unescaped`, where it
// holds until the next call. For a\nb the "a" is copied, Escape adds the line break, and "b"
// follows at the end.
std::string_view JsonReader::Quoted() {
    const char* plain = ++at;  // from here on the text stands as it is
    unescaped.clear();
    while (at < end && *at != '"') {
        if (*at++ != '\\') continue;
        // Leaves out the backslash, which `at` has already passed.
        unescaped.append(plain, at - 1);
        Escape();
        plain = at;
    }
    if (at >= end) return Fail("a closing quote"), "";

    const std::string_view rest(plain, at++);
    return unescaped.empty() ? rest : unescaped.append(rest);
}

void JsonReader::Escape() {
    static constexpr std::string_view letters = "\"\\/bfnrt", meanings = "\"\\/\b\f\n\r\t";
    auto unit = [this](uint32_t& code) {  // \u and four digits
        if (end - at < 6 || at[0] != '\\' || at[1] != 'u') return false;
        if (std::from_chars(at + 2, at + 6, code, 16).ptr != at + 6) return false;
        at += 6;
        return true;
    };

    const size_t letter = at < end ? letters.find(*at) : letters.npos;
    if (letter != letters.npos) {
        unescaped += meanings[letter];
        at++;
        return;
    }

    // Back to the backslash, so that `unit` can read the first and the second half in the same
    // way.
    at--;
    uint32_t code = 0, second = 0;
    if (!unit(code)) return Fail("an escape");
    const char* const afterFirst = at;
    // Characters above U+FFFF come as two halves: D83D and DE8C together give U+1F68C.
    if (U16_IS_LEAD(code) && unit(second) && U16_IS_TRAIL(second)) {
        code = U16_GET_SUPPLEMENTARY(code, second);
    } else {
        // What follows is no second half, so it is left to be read on its own.
        at = afterFirst;
    }
    if (U_IS_SURROGATE(code)) code = 0xFFFD;  // half a character

    char bytes[U8_MAX_LENGTH];
    int length = 0;
    U8_APPEND_UNSAFE(bytes, length, code);
    unescaped.append(bytes, length);
}

void JsonReader::Fail(const char* expected) {
    if (fault.empty()) {
        // The place is counted in bytes from 1, and must be taken before `at` moves to the end.
        fault = std::string("expected ") + expected + " at character " +
                std::to_string(at - start + 1);
    }
    at = end;
}
