#pragma once

#include "engine/base/Bytes.h"
#include "engine/base/Value.h"

namespace orvanta {

// The game that is played on the practice server: the files of content/config, content/texts and content/lua, packed
// into the downloads that the client asks for. content/config/README.md tells how they are written.
class PracticeContent {
public:
    explicit PracticeContent(std::string folder);

    bool Refresh(); // true: a file has changed, and what is listed with it
    const Ref<Dictionary>& Versions() const { return _versions; } // "configs" of an answer
    const Ref<Dictionary>& Config() const { return _config; }     // It holds all sections, as the client gets them.
    const Bytes* Download(std::string_view md5) const;
    Ref<Dictionary> NewWorld(int64_t now) const; // of a new player, in seconds
    // The client looks for a text under its language's code in capitals. What a language lacks stands there in English.
    static Ref<Dictionary> Texts(const std::string& folder, const std::string& locale);
    static std::vector<std::string> TextFiles(const std::string& folder, const std::string& locale);

private:
    struct Source {
        std::string Path;
        std::filesystem::file_time_type Written;
        bool operator==(const Source&) const = default;
    };
    std::vector<Source> Look() const;
    void Pack();
    Ref<Dictionary> ListedParts();
    Ref<Dictionary> Listed(std::string_view text); // keeps the download

    std::string _folder;
    std::vector<Source> _sources;
    std::map<std::string, Bytes, std::less<>> _downloads; // by checksum
    Ref<Dictionary> _versions, _config;
    Value _newWorld;
};

} // namespace orvanta
