/*
 * Turns collections into one line of text for the log and keeps the list of breadcrumb actions.
 * The ToPrettyString templates differ only in how they write one item; Listed does the null check,
 * the loop and the braces for them.
 */
#pragma once

#include "core/log/zoLog.h"
#include "engine/base/OrderedMap.h"
#include "engine/base/Value.h"
#include "engine/base/text/Format.h"

namespace orvanta {

class LogUtils { // collections as one line; "" and two errors in the log for a missing one
public:
    // One entry "a" with the value 1 gives "{ a=1 }".
    template <class K, class V> static std::string ToPrettyString(const OrderedMap<K, V>* table) {
        return Listed("LogUtils -> ToPrettyString", "table", table,
                      [](const auto& entry) { return Format(" {0}={1} ", entry.first, entry.second); });
    }
    // The spaces belong to each item, so 1 and 2 give "{ 1  2 }" with two spaces between them.
    template <class T> static std::string ToPrettyString(const std::vector<T>* list) {
        return Listed("LogUtils -> ToPrettyString<T>", "list", list,
                      [](const T& item) { return Format(" {0} ", item); });
    }
    template <class T> static std::string ToPrettyString(const std::deque<T>* queue) {
        return Listed("LogUtils -> ToPrettyString<T>", "queue", queue,
                      [](const T& item) { return Format(" {0} ", item); });
    }
    static std::string ToPrettyString(const Dictionary* dictionary); // as JSON

private:
    // `write` turns one item into text, and the items keep the collection's own order. An empty
    // collection gives "{}", which tells it from the "" returned for a null one.
    template <class Items, class Write>
    static std::string Listed(std::string_view tag, std::string_view kind, const Items* items, Write write) {
        if (items == nullptr) {
            return Failed(tag, Format("Serialize error: {0} is null", kind));
        }
        std::string text = "{";
        for (const auto& item : *items) {
            text += write(item);
        }
        return text + "}";
    }
    static std::string Failed(std::string_view tag, const std::string& message);
};

class Breadcrumb { // the actions that crash reports should mark
public:
    // This is the list itself and not a copy: a later InitBreadcrumbActions changes what the
    // reference shows and invalidates iterators into it. Empty until that has run.
    static const std::vector<std::string>& BreadcrumbActions() { return _actions; }
    static void InitBreadcrumbActions(); // from the configuration

private:
    static inline std::vector<std::string> _actions;
};

} // namespace orvanta
