/*
 * Keeps named textures in order of arrival, drops from the front when full, and searches by name
 * from the front.
 */
#include "core/collections/SimplePoolTexture2D.h"

#include "core/log/zoLog.h"
#include "engine/base/text/Format.h"

namespace orvanta {

void SimplePoolTexture2D::Add(std::string_view key, Handle<Texture2D> item) {
    if (!item) {
        zoLog::Debug(this, Format("Failed to add null item to pool at {0}", key));
        return;
    }
    // Adding a known name again does not make it newer either.
    if (std::ranges::any_of(_pool, [&](const auto& entry) { return entry.first == key; })) {
        return;
    }
    // With a limit of 2 and a, b inside, adding c drops a. The empty test protects the access to
    // the front when the limit is 0 or less.
    if (!_pool.empty() && static_cast<int32_t>(_pool.size()) >= _max_elements) {
        zoLog::Debug(this, Format("Max elements reached. Removed element from pool: {0}", _pool.front().first));
        _pool.pop_front();
    }
    _pool.emplace_back(key, std::move(item));
}

Handle<Texture2D> SimplePoolTexture2D::Fetch(std::string_view key) const {
    const auto found = std::ranges::find_if(_pool, [&](const auto& entry) { return entry.first == key; });
    // An unknown name gives an empty handle.
    return found != _pool.end() ? found->second : Handle<Texture2D>();
}

} // namespace orvanta
