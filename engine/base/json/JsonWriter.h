/*
 * Turns C++ values into JSON text. WriteJson picks the form from the type at compile time and
 * calls itself for what lists, maps and holders contain, while JsonWriter gathers the text and
 * sees to commas and indents. The fields of a record write themselves into the same writer, and
 * Take hands over the result.
 */
#pragma once

#include "engine/base/json/JsonFields.h"

#include <charconv>
#include <cmath>
#include <concepts>
#include <string>

enum class JsonStyle { Compact, Indented };

// Writes JSON, one value after the other. Commas and lines come by themselves.
class JsonWriter {
public:
    JsonWriter(JsonStyle style, size_t expectedLength) : style(style) {
        text.reserve(expectedLength);
    }

    void Absent() { text += "null"; }
    void Bool(bool value) { text += value ? "true" : "false"; }
    void Whole(std::integral auto value) { Digits(value); }
    void Number(std::floating_point auto value) {
        // JSON has no word for these, and one wrong number must not cost the player the whole file.
        if (!std::isfinite(value)) return Absent();
        Digits(value);
    }
    void Text(std::string_view value);
    void Record(const void* record, const JsonFields& fields);

    void Open(char bracket);
    void Item();
    void Key(std::string_view key);
    void Close(char bracket);

    // Moves the text out, so it comes last.
    std::string Take() { return std::move(text); }

private:
    // Without a format, to_chars gives the shortest digits that read back as the same value,
    // whatever the locale. 32 characters hold any 64-bit integer (at most 20) and any double (at
    // most 24).
    void Digits(auto value) {
        char digits[32];
        text.append(digits, std::to_chars(digits, digits + sizeof(digits), value).ptr);
    }
    void NewLine();

    std::string text;
    JsonStyle style;
    int depth = 0;
    bool first = true;  // nothing stands in the present list or record yet
};

template <class T> void WriteJson(JsonWriter& out, const T& value) {
    // bool has to be asked for first: it counts as integral, too, and would otherwise go to Whole.
    if constexpr (std::same_as<T, bool>) {
        out.Bool(value);
    } else if constexpr (std::is_enum_v<T>) {
        // The number goes into the text, not the name, so renumbering an enum changes what stored
        // texts mean.
        out.Whole(static_cast<std::underlying_type_t<T>>(value));
    } else if constexpr (std::integral<T>) {
        out.Whole(value);
    } else if constexpr (std::floating_point<T>) {
        out.Number(value);
    } else if constexpr (std::same_as<T, std::string>) {
        out.Text(value);
    } else if constexpr (JsonRecord<T>) {
        out.Record(&value, JsonFieldsOf(&value));
    } else if constexpr (JsonHolder<T>) {
        if (value)
            WriteJson(out, *value);
        else
            out.Absent();
    } else if constexpr (JsonMap<T>) {
        out.Open('{');
        for (const auto& [key, item] : value) {
            out.Key(key);
            WriteJson(out, item);
        }
        out.Close('}');
    } else {
        out.Open('[');
        // With value_type spelled out, what std::vector<bool> hands out, which may be a proxy,
        // becomes a real bool and takes the first branch.
        for (const typename T::value_type& item : value) {
            out.Item();
            WriteJson(out, item);
        }
        out.Close(']');
    }
}
