#pragma once

#include "engine/base/Bytes.h"

namespace orvanta {

struct PackedFile;

// What players download when they need it: each folder of content/downloads/ is one bundle, and so is each that
// the kinds of models name. A catalogue for each quality lists them. content/README.md tells more.
class PracticeCatalogue {
public:
    PracticeCatalogue(std::string folder, std::string address)
        : _folder(std::move(folder))
        , _address(std::move(address)) {}

    // "catalog_10000_hi.json", "catalog_10000_low.json" or a bundle that one of them names; none: there is no such
    // file.
    std::optional<Bytes> Download(const std::string& name);
    const Bytes& Catalogue(bool isLow); // of the files as they are now

private:
    using ContentState = std::pair<std::filesystem::file_time_type, size_t>; // the last change, and how much there is
    struct Packed {
        Bytes Catalogue;
        ContentState Of;
    };

    ContentState Look() const;
    Bytes Pack(bool isLow);
    std::vector<PackedFile> FilesOf(const std::string& bundle, bool isLow) const;
    using LabelsByAsset = std::map<std::string, std::vector<std::string>>;
    LabelsByAsset Labels() const;
    std::map<std::string, std::vector<PackedFile>> Bundles(bool isLow, LabelsByAsset& labels) const;

    std::string _folder, _address;
    std::array<Packed, 2> _packed;         // for large and for small devices
    std::map<std::string, Bytes> _bundles; // former ones stay: somebody may be loading them
};

} // namespace orvanta
