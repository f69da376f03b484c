#include "engine/base/NotBuilt.h"

namespace orvanta {
namespace {

struct Calls {
    std::mutex mutex;
    std::map<std::string_view, int64_t> counts;
};

Calls& AllCalls() {
    static Calls calls;
    return calls;
}

} // namespace

void CountNotBuilt(const char* name) {
    Calls& calls = AllCalls();
    std::lock_guard lock(calls.mutex);
    if (calls.counts[name]++ == 0) std::fprintf(stderr, "not built yet: %s\n", name);
}

void ListNotBuilt() {
    Calls& calls = AllCalls();
    std::lock_guard lock(calls.mutex);
    if (calls.counts.empty()) return;
    std::fprintf(stderr, "%zu functions that are not built yet were called:\n", calls.counts.size());
    for (const auto& [name, count] : calls.counts)
        std::fprintf(stderr, "%8lld  %.*s\n", static_cast<long long>(count), static_cast<int>(name.size()), name.data());
}

} // namespace orvanta

extern "C" [[noreturn]] void orvanta_not_built(const char* name) {
    throw std::logic_error(std::string("not built yet: ") + name);
}

extern "C" void orvanta_destructor_not_built(const char* name) {
    orvanta::CountNotBuilt(name);
}
