#pragma once

namespace orvanta {

// The one in-place sort of the game's lists. Battles depend on where it leaves equal elements, so its steps are fixed:
// two and three elements by compare-and-swap, up to sixteen by insertion, more around the median of three, and a heap
// below a depth limit. `compare` gives < 0, 0, > 0 and need not be a sound order: every step stays inside the list.
namespace listsort {

template <class T, class Compare> void Order(T* list, size_t a, size_t b, Compare& compare) {
    if (compare(std::as_const(list[a]), std::as_const(list[b])) > 0) std::swap(list[a], list[b]);
}

template <class T, class Compare> void Insertion(T* list, size_t count, Compare& compare) {
    for (size_t i = 1; i < count; ++i) {
        T item = std::move(list[i]);
        size_t place = i;
        for (; place > 0 && compare(std::as_const(item), std::as_const(list[place - 1])) < 0; --place) {
            list[place] = std::move(list[place - 1]);
        }
        list[place] = std::move(item);
    }
}

template <class T, class Compare> void Sink(T* list, size_t place, size_t count, Compare& compare) {
    T item = std::move(list[place]);
    for (size_t child = place * 2 + 1; child < count; child = place * 2 + 1) {
        if (child + 1 < count && compare(std::as_const(list[child]), std::as_const(list[child + 1])) < 0) ++child;
        if (!(compare(std::as_const(item), std::as_const(list[child])) < 0)) break;
        list[place] = std::move(list[child]);
        place = child;
    }
    list[place] = std::move(item);
}

template <class T, class Compare> void Heap(T* list, size_t count, Compare& compare) {
    for (size_t i = count / 2; i-- > 0;) Sink(list, i, count, compare);
    for (size_t last = count - 1; last > 0; --last) {
        std::swap(list[0], list[last]);
        Sink(list, 0, last, compare);
    }
}

template <class T, class Compare> size_t Partition(T* list, size_t count, Compare& compare) {
    size_t middle = (count - 1) / 2, last = count - 1;
    Order(list, 0, middle, compare);
    Order(list, 0, last, compare);
    Order(list, middle, last, compare);
    // The pivot waits there until its place is known.
    size_t pivot = last - 1;
    std::swap(list[middle], list[pivot]);
    size_t left = 0, right = pivot;
    while (true) {
        do ++left;
        while (left < pivot && compare(std::as_const(list[left]), std::as_const(list[pivot])) < 0);
        do --right;
        while (right > 0 && compare(std::as_const(list[pivot]), std::as_const(list[right])) < 0);
        if (left >= right) break;
        std::swap(list[left], list[right]);
    }
    std::swap(list[left], list[pivot]);
    return left;
}

template <class T, class Compare> void Sort(T* list, size_t count, int depth, Compare& compare) {
    while (count > 16) {
        if (depth-- == 0) return Heap(list, count, compare);
        size_t pivot = Partition(list, count, compare);
        Sort(list + pivot + 1, count - pivot - 1, depth, compare);
        count = pivot;
    }
    if (count == 2) return Order(list, 0, 1, compare);
    if (count > 3) return Insertion(list, count, compare);
    if (count < 3) return;
    Order(list, 0, 1, compare);
    Order(list, 0, 2, compare);
    Order(list, 1, 2, compare);
}

} // namespace listsort

template <class T, class Compare> void ListSort(std::vector<T>& list, Compare compare) {
    listsort::Sort(list.data(), list.size(), 2 * static_cast<int>(std::bit_width(list.size())), compare);
}

} // namespace orvanta
