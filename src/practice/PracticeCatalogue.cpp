/*
 * Packs content folders and generated files into bundles and describes them in a JSON catalogue
 * for each of two qualities. Download is the entrance: a catalogue's name leads to Catalogue,
 * which calls Pack only when Look sees a change. Pack gathers the labels and files, stores each
 * bundle in `_bundles` under a name with its hash, and lists it. Bundles can be found only after a
 * catalogue has been packed, so Download packs for an unknown name before it gives up.
 */
#include "practice/PracticeCatalogue.h"

#include "assets/kinds/KindLibrary.h"
#include "core/io/CoreCryptoUtils.h"
#include "engine/base/text/Json.h"
#include "engine/scene/Files.h"
#include "engine/scene/assets/BundleArchive.h"

namespace orvanta {
namespace {

namespace fs = std::filesystem;
using Entries = std::initializer_list<std::pair<std::string_view, Value>>;

constexpr std::string_view low = ".low"; // name.low.png is name.png for small devices

std::string_view KindOf(std::string_view extension) {
    if (extension == "json") return "SceneObject";
    if (extension == "atlas") return "SpriteAtlas";
    if (extension == "ogg") return "AudioClip";
    return extension == "png" ? "Sprite" : "TextAsset";
}

Ref<List> ListOf(const std::vector<std::string>& texts) {
    const auto list = New<List>();
    for (const std::string& text : texts) list->Add(text);
    return list;
}

} // namespace

std::optional<Bytes> PracticeCatalogue::Download(const std::string& name) {
    const bool isLow = name.ends_with("_low.json");
    // What stands between the prefix and the ending isn't looked at: "catalog_1_hi.json" and
    // "catalog_10000_hi.json" give the same catalogue.
    if (name.starts_with("catalog_") && (isLow || name.ends_with("_hi.json"))) return Catalogue(isLow);
    // A player may still hold the catalogue of a server that has died since.
    for (const bool low : {false, true}) {
        // Called for its side effect of filling `_bundles`. As long as the files are the same, so
        // are the hashes, and the name that the player holds is found again. The low quality is
        // packed only if the high one has not brought the bundle.
        if (!_bundles.contains(name)) Catalogue(low);
    }
    const auto found = _bundles.find(name);
    return found == _bundles.end() ? std::nullopt : std::optional(found->second);
}

const Bytes& PracticeCatalogue::Catalogue(bool isLow) {
    Packed& known = _packed[isLow];
    // The state is taken before packing. If a file changes meanwhile, the next call sees another
    // state and packs again. The returned reference shows new content after that, so Download
    // hands out a copy.
    if (const ContentState now = Look(); known.Of != now) known = {Pack(isLow), now};
    return known.Catalogue;
}

PracticeCatalogue::ContentState PracticeCatalogue::Look() const {
    ContentState state;
    // The walk begins one folder above the downloads, because the kinds are read from there as
    // well. Counting the entries shows a new file even when its time is not later than the latest
    // one.
    for (const fs::directory_entry& entry : fs::recursive_directory_iterator(fs::path(_folder).parent_path())) {
        state.first = std::max(state.first, entry.last_write_time());
        ++state.second;
    }
    return state;
}

Bytes PracticeCatalogue::Pack(bool isLow) {
    const auto bundles = New<List>(), assets = New<List>();
    LabelsByAsset labels = Labels();
    // Bundles adds the labels of generated files to `labels`, so it must have finished before they
    // are looked up below. It has, as the loop calls it once, before the first round.
    for (const auto& [bundle, files] : Bundles(isLow, labels)) {
        const Bytes packed = PackBundle(files);
        // The hash is part of the name, so changed content gets a new address, and the former
        // bundle keeps its own entry in `_bundles`.
        const std::string version = Core::CryptoUtils::GetMd5FromBytes(packed), file = bundle + "_" + version;
        _bundles[file] = packed;
        bundles->Add(New<Dictionary>(Entries{{"Name", bundle},
                                             {"Address", _address + "/" + file},
                                             {"Version", version},
                                             {"Size", static_cast<int64_t>(packed.size())}}));
        for (const PackedFile& asset : files) {
            const auto known = labels.find(asset.Name);
            assets->Add(
                New<Dictionary>(Entries{{"Key", asset.Name},
                                        {"Kind", KindOf(asset.Extension)},
                                        {"Bundle", bundle},
                                        {"Labels", known == labels.end() ? New<List>() : ListOf(known->second)}}));
        }
    }
    const std::string text = Json::Write(New<Dictionary>(Entries{{"Bundles", bundles}, {"Assets", assets}}));
    return Bytes(text.begin(), text.end());
}

std::map<std::string, std::vector<PackedFile>> PracticeCatalogue::Bundles(bool isLow, LabelsByAsset& labels) const {
    std::map<std::string, std::vector<PackedFile>> bundles;
    for (const Files::Entry& entry : Files::List(_folder)) {
        const std::string name = fs::path(entry.Path).filename().string();
        // Only folders become bundles. Files directly in the downloads folder, such as
        // labels.json, are passed over here.
        if (entry.IsFolder) bundles[name] = FilesOf(name, isLow);
    }
    const auto kinds = KindLibrary::Read(fs::path(_folder).parent_path().string());
    for (const std::string& name : kinds->Bundles())
        for (const MadeFile& file : kinds->FilesOf(name)) {
            try {
                // This comes before `bundles[name]`, so a file that can't be made leaves no trace
                // in the bundle. The error is logged and the other files are still packed.
                const std::string text = file.Make();
                // A kind may name a bundle that is also a folder. Its files are then added to
                // those of the folder.
                bundles[name].push_back({file.Path, file.Extension, Bytes(text.begin(), text.end())});
                std::ranges::copy(file.Labels, std::back_inserter(labels[file.Path]));
            } catch (const FormatError& error) {
                Log::Write(LogKind::Error, nullptr, "{0}", error.Message());
            }
        }
    return bundles;
}

std::vector<PackedFile> PracticeCatalogue::FilesOf(const std::string& bundle, bool isLow) const {
    const fs::path top = fs::path(_folder) / bundle;
    std::vector<fs::path> paths;
    for (const fs::directory_entry& entry : fs::recursive_directory_iterator(top)) {
        if (entry.is_regular_file()) paths.push_back(entry.path());
    }
    // This way the same files make the same bundle.
    std::ranges::sort(paths);
    std::vector<PackedFile> files;
    for (const fs::path& path : paths) {
        // The stem of "Rock.low.png" is "Rock.low", whose own extension is ".low". For "Rock.png"
        // the variant is "Rock.low.png".
        const bool isForLow = path.stem().extension() == low;
        const fs::path variant = fs::path(path).replace_extension(std::string(low) + path.extension().string());
        // Small devices get the variant in place of the plain file, and the plain file where there
        // is no variant. Large ones get no variant at all.
        if (isLow ? !isForLow && fs::exists(variant) : isForLow) continue;
        // Both forms lose their endings, so "Lands/Rock.png" and "Lands/Rock.low.png" are the
        // asset "Lands/Rock" in either catalogue, and the game needs just one key.
        const fs::path name = isForLow ? path.parent_path() / path.stem().stem() : path.parent_path() / path.stem();
        files.push_back({name.lexically_relative(top).generic_string(), path.extension().string().substr(1),
                         Files::Read(path.string()).value_or(Bytes())});
    }
    return files;
}

PracticeCatalogue::LabelsByAsset PracticeCatalogue::Labels() const {
    const Bytes text = Files::Read(_folder + "/labels.json").value_or(Bytes());
    const Value tree = Json::Read({reinterpret_cast<const char*>(text.data()), text.size()});
    LabelsByAsset labels;
    if (!tree.AsDictionary()) return labels;
    for (const auto& [label, assets] : *tree.AsDictionary()) {
        if (!assets.AsList()) continue;
        // The file lists assets by label, while Pack needs labels by asset, so it is turned round:
        // "start" with "Lands/Rock" becomes "Lands/Rock" with "start".
        for (const Value& asset : *assets.AsList()) labels[asset.ToText()].push_back(std::string(label));
    }
    return labels;
}

} // namespace orvanta
