#pragma once

#include <algorithm>
#include <memory>
#include <vector>

// A list whose records stay where they are, and live on for as long as somebody holds them: a bus
// that is sold in the middle of a tick, or in one of its own events. Loops see the plain records:
//
//   for (BusState& bus : S.buses) ...
//   const std::shared_ptr<BusState> held = S.buses.Hold(bus);
//
// A copy of the list has copies of the records.
template <class T> class Records {
    template <class Value, class Inner> class Walk {
    public:
        using value_type = T;
        using difference_type = std::ptrdiff_t;
        using iterator_category = std::random_access_iterator_tag;
        using pointer = Value*;
        using reference = Value&;

        Walk() = default;
        explicit Walk(Inner at) : at(at) {}
        Value& operator*() const { return **at; }
        Value* operator->() const { return at->get(); }
        Value& operator[](difference_type n) const { return *at[n]; }
        Walk& operator++() { return ++at, *this; }
        Walk operator++(int) { return Walk(at++); }
        Walk& operator--() { return --at, *this; }
        Walk operator--(int) { return Walk(at--); }
        Walk& operator+=(difference_type n) { return at += n, *this; }
        Walk& operator-=(difference_type n) { return at -= n, *this; }
        friend Walk operator+(Walk walk, difference_type n) { return walk += n; }
        friend Walk operator+(difference_type n, Walk walk) { return walk += n; }
        friend Walk operator-(Walk walk, difference_type n) { return walk -= n; }
        friend difference_type operator-(const Walk& a, const Walk& b) { return a.at - b.at; }
        friend auto operator<=>(const Walk&, const Walk&) = default;

    private:
        Inner at{};
    };

public:
    using value_type = T;
    using Holder = std::shared_ptr<T>;
    using iterator = Walk<T, typename std::vector<Holder>::const_iterator>;
    using const_iterator = Walk<const T, typename std::vector<Holder>::const_iterator>;

    Records() = default;
    Records(const Records& other) {
        holders.reserve(other.size());
        for (const T& record : other)
            Add(record);
    }
    Records(Records&&) noexcept = default;
    Records& operator=(Records other) noexcept {
        holders.swap(other.holders);
        return *this;
    }

    iterator begin() { return iterator(holders.cbegin()); }
    iterator end() { return iterator(holders.cend()); }
    const_iterator begin() const { return const_iterator(holders.cbegin()); }
    const_iterator end() const { return const_iterator(holders.cend()); }

    size_t size() const { return holders.size(); }
    bool empty() const { return holders.empty(); }
    void clear() { holders.clear(); }
    T& operator[](size_t index) { return *holders[index]; }
    const T& operator[](size_t index) const { return *holders[index]; }
    T& back() { return *holders.back(); }
    const T& back() const { return *holders.back(); }

    T& Add(T record = {}) { return *holders.emplace_back(std::make_shared<T>(std::move(record))); }
    T& AddFirst(T record) {
        return **holders.insert(holders.begin(), std::make_shared<T>(std::move(record)));
    }

    bool Remove(const T& record) {
        return std::erase_if(holders, [&](const Holder& each) { return each.get() == &record; }) >
               0;
    }
    template <class Test> size_t RemoveIf(Test test) {
        return std::erase_if(holders, [&](const Holder& each) { return test(*each); });
    }

    // The first one that passes the test, or none.
    template <class Test> T* Find(Test test) {
        const auto found = std::ranges::find_if(*this, test);
        return found == end() ? nullptr : &*found;
    }
    template <class Test> const T* Find(Test test) const {
        const auto found = std::ranges::find_if(*this, test);
        return found == end() ? nullptr : &*found;
    }

    // Keeps a record of this list alive; none if it is not in it.
    Holder Hold(const T& record) const {
        const auto found = std::ranges::find(holders, &record, &Holder::get);
        return found == holders.end() ? nullptr : *found;
    }

    // All of them as they are now, for a loop that may add and remove: for (auto& bus :
    // S.buses.Held()) ...
    std::vector<Holder> Held() const { return holders; }

private:
    std::vector<Holder> holders;
};
