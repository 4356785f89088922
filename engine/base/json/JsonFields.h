#pragma once

#include <algorithm>
#include <cstddef>
#include <string_view>
#include <vector>

class JsonReader;
class JsonWriter;

template <class T> void WriteJson(JsonWriter& out, const T& value);
template <class T> void ReadJson(JsonReader& in, T& value);

// A field of a record: where it lies in it, and how to write and read what lies there.
struct JsonField {
    std::string_view name;
    size_t place;
    void (*write)(JsonWriter& out, const void* value);
    void (*read)(JsonReader& in, void* value);
};

// The fields of a record, measured on an example of it. `names` is the list as it stands in the
// code.
class JsonFields {
public:
    template <class... T>
    JsonFields(const void* example, std::string_view names, const T&... fields) {
        list.reserve(sizeof...(fields));
        (Add<T>(names, reinterpret_cast<const char*>(&fields) - static_cast<const char*>(example)),
            ...);
    }

    auto begin() const { return list.begin(); }
    auto end() const { return list.end(); }
    size_t size() const { return list.size(); }
    const JsonField& operator[](size_t index) const { return list[index]; }

private:
    template <class T> void Add(std::string_view& names, size_t place) {
        const size_t length = std::min(names.find(','), names.size());
        list.push_back({names.substr(0, length), place,
            [](JsonWriter& out, const void* value) {
                WriteJson(out, *static_cast<const T*>(value));
            },
            [](JsonReader& in, void* value) { ReadJson(in, *static_cast<T*>(value)); }});
        names.remove_prefix(std::min(names.find_first_not_of(", ", length), names.size()));
    }

    std::vector<JsonField> list;
};

template <class T>
concept JsonRecord = requires(const T* record) {
    JsonFieldsOf(record);
};

template <class T>
concept JsonMap = requires {
    typename T::mapped_type;
};

// Something that may be absent.
template <class T>
concept JsonHolder = requires(T value) {
    value.reset();
    *value;
};
