#pragma once

#include "engine/base/Bytes.h"
#include "engine/scene/assets/Bundle.h"

namespace orvanta {

// The form of our archives: "OVB2", a count, then for each file its name, extension, size, content and the content's
// hash. Numbers are little endian. Archives come from outside: names that lead anywhere, sizes that do not add up and
// damaged contents are refused.
struct PackedFile {
    std::string Name, Extension;
    Bytes Data;
};
Bytes PackBundle(std::span<const PackedFile> files);
std::vector<PackedFile> UnpackBundle(BytesView archive); // FormatError

// Archives that came over the network, kept by version and by address, or by the name that all their addresses share.
class BundleFiles {
public:
    // From the cache when that version is there; a fresh one is checked, then stored. Whoever asks meanwhile shares the
    // transfer. `received` counts along.
    static Task<Bytes> Fetch(std::string address, std::optional<BundleVersion> version,
                             std::shared_ptr<std::atomic<int64_t>> received = nullptr, std::string name = {});
    static bool Delete(std::string_view addressOrName, const BundleVersion& version);
};

uint64_t ContentHash(BytesView data);

} // namespace orvanta
