#pragma once

#include <compare>
#include <cstdint>
#include <functional>
#include <type_traits>

// Anything that a Ref can point to: objects, components, meshes, textures, materials, sounds.
class Target {
public:
    Target();
    virtual ~Target();
    Target(const Target&) = delete;
    Target& operator=(const Target&) = delete;

    // Positive, and never used twice in a run: fit for sets, caches and seeds.
    int Id() const { return id; }

    // Destroyed. Its memory may last until the frame ends, but every Ref already reads as none.
    bool Gone() const { return slot == 0; }

protected:
    // From now on every Ref to this reads as none.
    void Forget();

private:
    template <class T> friend class Ref;

    static inline const int32_t* livingIds = nullptr;  // the id that lives in each slot, or 0

    int32_t id;
    uint32_t slot;
};

// A reference that reads as none once its target is destroyed. Members, lists, map keys, statics
// and captured actions hold a Ref; a plain pointer serves within one call.
template <class T> class Ref {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T* target) : target(target) {
        if (!target || target->Gone()) return;
        slot = target->slot;
        id = target->id;
    }
    Ref(T& target) : Ref(&target) {}
    template <class U>
    requires(std::is_convertible_v<U*, T*> && !std::is_same_v<U, T>) Ref(const Ref<U>& other)
        : Ref(other.Get()) {}

    T* Get() const { return id && Target::livingIds[slot] == id ? target : nullptr; }
    T* operator->() const { return Get(); }
    T& operator*() const { return *Get(); }
    explicit operator bool() const { return Get() != nullptr; }

    // Two dead references to different things stay different, so that map keys keep their order.
    friend bool operator==(const Ref& a, const Ref& b) { return a.id == b.id; }
    friend auto operator<=>(const Ref& a, const Ref& b) { return a.id <=> b.id; }
    friend bool operator==(const Ref& a, std::nullptr_t) { return !a.Get(); }
    friend bool operator==(const Ref& a, const T* b) { return a.Get() == b; }

private:
    friend std::hash<Ref>;

    T* target = nullptr;
    uint32_t slot = 0;
    int32_t id = 0;
};

// Stays the same when the target goes, or a table could not find its key again.
template <class T> struct std::hash<Ref<T>> {
    size_t operator()(const Ref<T>& ref) const { return static_cast<size_t>(ref.id); }
};
