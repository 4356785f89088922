/*
 * Builds JSON text piece by piece: strings with their escapes, records field by field, and the
 * brackets, commas and line breaks around them. Open, Item, Key and Close share depth and first,
 * so each Open needs its Close, and a value in a list needs an Item call before it.
 */
#include "engine/base/json/JsonWriter.h"

void JsonWriter::Text(std::string_view value) {
    static constexpr char hex[] = "0123456789abcdef";

    text += '"';
    size_t plain = 0;  // from here on nothing needs an escape
    for (size_t at = 0; at < value.size(); at++) {
        const char c = value[at];
        // The cast keeps bytes from 128 up from counting as negative where char is signed, so
        // UTF-8 passes unchanged.
        if (static_cast<unsigned char>(c) >= ' ' && c != '"' && c != '\\') continue;
        text.append(value, plain, at - plain);
        plain = at + 1;
        switch (c) {
        case '"': text += "\\\""; break;
        case '\\': text += "\\\\"; break;
        case '\n': text += "\\n"; break;
        case '\r': text += "\\r"; break;
        case '\t': text += "\\t"; break;
        // Only characters below 32 get here, so c >> 4 is 0 or 1: the byte 31 ends in 1f.
        default: text.append("\\u00").append(1, hex[c >> 4]).append(1, hex[c & 15]);
        }
    }
    text.append(value, plain);
    text += '"';
}

void JsonWriter::Record(const void* record, const JsonFields& fields) {
    Open('{');
    for (const JsonField& field : fields) {
        Key(field.name);
        field.write(*this, static_cast<const char*>(record) + field.place);
    }
    Close('}');
}

void JsonWriter::Open(char bracket) {
    text += bracket;
    depth++;
    first = true;
}

void JsonWriter::Item() {
    if (!first) text += ',';
    first = false;
    NewLine();
}

void JsonWriter::Key(std::string_view key) {
    Item();
    Text(key);
    text += style == JsonStyle::Indented ? ": " : ":";
}

void JsonWriter::Close(char bracket) {
    depth--;
    if (!first) NewLine();
    text += bracket;
    // What was just closed is itself an item of the list or record around it, so the next Item
    // there needs a comma.
    first = false;
}

void JsonWriter::NewLine() {
    if (style == JsonStyle::Indented) text.append("\n").append(4 * depth, ' ');
}
