#pragma once
// What a function answers whose turn to be written has not come: see scripts/missing.py.

namespace orvanta {

template <class T> class Task;

void CountNotBuilt(const char* name);          // logs the name at its first call
void ListNotBuilt();                           // at the program's end: what was called, and how often

template <class T> struct EmptyAnswer {
    static T Make() { return T{}; }
};
template <> struct EmptyAnswer<void> {
    static void Make() {}
};
template <class T> struct EmptyAnswer<Task<T>> {
    static Task<T> Make() {
        if constexpr (std::is_void_v<T>) return Task<T>::Done();
        else return Task<T>::Done(EmptyAnswer<T>::Make());
    }
};

template <class T> T NotBuilt(const char* name) {
    CountNotBuilt(name);
    return EmptyAnswer<T>::Make();
}

} // namespace orvanta
