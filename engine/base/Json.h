#pragma once

#include "engine/base/json/JsonReader.h"
#include "engine/base/json/JsonWriter.h"

#include <atomic>
#include <string>
#include <string_view>

// Records as JSON. One list of fields serves writing and reading:
//
//   struct ChassisUnit { int uid = 0; std::string id; };
//   JSON_RECORD(ChassisUnit, uid, id)
//
// Fields may be truth values, numbers, enums, texts, records, lists and std::map<std::string, ...>
// of these, and std::optional or std::shared_ptr where something may be absent. Keys are written in
// the order of the list. Only files that write or read the record pay for that: hence the template.
#define JSON_RECORD(Type, ...)                                                                     \
    template <class = void> const JsonFields& JsonFieldsOf(const Type*) {                          \
        struct Example : Type {                                                                    \
            JsonFields jsonFields{                                                                 \
                static_cast<Type*>(this), #__VA_ARGS__ __VA_OPT__(, ) __VA_ARGS__};                \
        };                                                                                         \
        static const JsonFields fields = Example().jsonFields;                                     \
        return fields;                                                                             \
    }

template <class T> std::string ToJson(const T& value, JsonStyle style = JsonStyle::Compact) {
    // A save is about as long as the last one. Growing step by step takes longer than all the rest.
    static std::atomic<size_t> lastLength = 0;
    JsonWriter out(style, lastLength + lastLength / 16);
    WriteJson(out, value);
    std::string text = out.Take();
    lastLength = text.size();
    return text;
}

// What the text does not name, or names with a value of another kind, stays as it is. A broken text
// answers false, says why in `error` and changes nothing.
template <class T> bool FromJson(std::string_view text, T& value, std::string* error = nullptr) {
    JsonReader in(text);
    T read = value;
    ReadJson(in, read);
    if (!in.Finish(error)) return false;
    value = std::move(read);
    return true;
}
