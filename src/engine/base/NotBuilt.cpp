/*
 * Counts calls to functions that are not built yet, under one mutex, and reports them: a warning
 * at a name's first call, a sorted list when asked. One C entry point throws the name, the other
 * only counts it.
 */
#include "engine/base/NotBuilt.h"

#include "engine/base/Log.h"

#include <iostream>

namespace orvanta {
namespace {

struct Calls {
    std::mutex mutex;
    // The keys only view the caller's text, so a name must live as long as this table.
    std::map<std::string_view, int64_t> counts;
};

Calls& AllCalls() {
    static Calls calls;
    return calls;
}

} // namespace

void CountNotBuilt(const char* name) {
    Calls& calls = AllCalls();
    bool isFirst;
    {
        std::lock_guard lock(calls.mutex);
        isFirst = calls.counts[name]++ == 0;
    }
    if (isFirst) Log::Write(LogKind::Warning, nullptr, "not built yet: {0}", name);
}

void ListNotBuilt() {
    Calls& calls = AllCalls();
    std::lock_guard lock(calls.mutex);
    if (calls.counts.empty()) return;
    std::string list;
    for (const auto& [name, count] : calls.counts) list += Format("\n{0}  {1}", count, name);
    // To the terminal, also when the log is silent
    std::cerr << Format("{0} functions that are not built yet were called:{1}\n", calls.counts.size(), list);
}

} // namespace orvanta

extern "C" [[noreturn]] void orvanta_not_built(const char* name) {
    throw std::logic_error(std::string("not built yet: ") + name);
}

// Counts instead of throwing, since an exception leaving a destructor normally ends the program.
extern "C" void orvanta_destructor_not_built(const char* name) {
    orvanta::CountNotBuilt(name);
}
