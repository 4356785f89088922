#pragma once

#include "engine/base/json/JsonFields.h"

#include <algorithm>
#include <concepts>
#include <cstdint>
#include <limits>
#include <memory>
#include <string>
#include <type_traits>

// Reads JSON, one value after the other. A value of another kind than asked for is skipped and
// changes nothing. After a fault nothing more is read, so only the end needs to ask whether all
// went well.
class JsonReader {
public:
    explicit JsonReader(std::string_view text)
        : start(text.data()), at(start), end(at + text.size()) {}

    void Bool(bool& value);
    void Whole(
        int64_t& value);  // a broken number is cut, one that is too large becomes the largest
    void Number(float& value);
    void Number(double& value);
    void Text(std::string& value);
    void Record(void* record, const JsonFields& fields);

    // Reads the items of a list or a record: if (in.Open('[')) while (in.More(']')) ...
    bool Open(char bracket);
    bool More(char bracket);
    std::string_view Key();  // until the next text is read

    bool Absent();  // whether null comes next, which is read then
    void Skip();
    bool Finish(std::string* error);

private:
    char Peek();  // the next character but for white space; 0 at the end
    bool Word(std::string_view word);
    bool AtNumber();
    template <class T> bool Digits(T& value);
    std::string_view Quoted();
    void Escape();
    void Fail(const char* expected);

    const char* start;
    const char* at;
    const char* end;
    int depth = 0;
    bool first = false;  // of its list or record
    std::string unescaped;
    std::string fault;
};

template <class T> void ReadJson(JsonReader& in, T& value) {
    if constexpr (JsonHolder<T>) {
        if (in.Absent()) return value.reset();
        using Held = std::remove_reference_t<decltype(*value)>;
        Held read{};
        ReadJson(in, read);
        if constexpr (requires { value.emplace(); })
            value = std::move(read);
        else
            value = std::make_shared<Held>(std::move(read));
    } else if constexpr (std::same_as<T, bool>) {
        in.Bool(value);
    } else if constexpr (std::is_enum_v<T>) {
        auto number = static_cast<std::underlying_type_t<T>>(value);
        ReadJson(in, number);
        value = static_cast<T>(number);
    } else if constexpr (std::integral<T>) {
        int64_t whole = value;
        in.Whole(whole);
        using Limits = std::numeric_limits<T>;
        value = static_cast<T>(std::clamp<int64_t>(whole, Limits::min(), Limits::max()));
    } else if constexpr (std::floating_point<T>) {
        in.Number(value);
    } else if constexpr (std::same_as<T, std::string>) {
        in.Text(value);
    } else if constexpr (JsonRecord<T>) {
        in.Record(&value, JsonFieldsOf(&value));
    } else if constexpr (JsonMap<T>) {
        if (!in.Open('{')) return;
        value.clear();
        while (in.More('}')) {
            auto& item = value[typename T::key_type(in.Key())];
            ReadJson(in, item);
        }
    } else if constexpr (requires { value.clear(); }) {
        if (!in.Open('[')) return;
        value.clear();
        while (in.More(']')) {
            typename T::value_type item{};
            ReadJson(in, item);
            if constexpr (requires { value.Add(std::move(item)); })
                value.Add(std::move(item));
            else
                value.push_back(std::move(item));
        }
    } else {  // a std::array: what is left over on either side stays out or as it is
        if (!in.Open('[')) return;
        for (size_t i = 0; in.More(']'); i++) {
            if (i < value.size())
                ReadJson(in, value[i]);
            else
                in.Skip();
        }
    }
}
