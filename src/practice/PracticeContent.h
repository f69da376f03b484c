#pragma once

#include "engine/base/Bytes.h"
#include "engine/base/Value.h"
#include "practice/worlds/Situation.h"

namespace orvanta {

struct PracticeEdition {      // what the content says at one time
    int64_t Week = 0;         // the first second of the one with whose events it says it
    Ref<Dictionary> Versions; // "configs" of an answer
    Ref<Dictionary> Config;   // all sections, as the client gets them
};

// The game that is played on the practice server: the files of content/config, content/texts and content/lua, packed
// into the downloads that the client asks for. content/config/README.md tells how they are written.
class PracticeContent {
public:
    // `now` is the game's time in seconds: events recur by its week.
    PracticeContent(std::string folder, std::string situation, int64_t now);

    bool Refresh(int64_t now); // true: a file or the week has changed, and what is listed with it
    const PracticeEdition& Latest() const { return _latest; }
    PracticeEdition OfWeek(int64_t week); // what the files of today say in that one
    // Of the edition that the game goes by at this moment
    const Ref<Dictionary>& Versions() const { return _present.Versions; }
    const Ref<Dictionary>& Config() const { return _present.Config; }
    void GoBy(const PracticeEdition& edition) { _present = edition; }
    const std::string& Folder() const { return _folder; }
    const Bytes* Download(std::string_view md5) const;
    const Situation& Played() const { return *_played; } // new players begin in it
    const std::vector<Situation>& ComputerPlayers() const { return _computerPlayers; }
    Ref<Dictionary> NewWorld(int64_t now) const; // of a new player
    // Those that have a file in content/texts, English first.
    static std::vector<std::string> Languages(const std::string& folder);
    // The client looks for a text under its language's code in capitals. What a language lacks stands there in English.
    static Ref<Dictionary> Texts(const std::string& folder, const std::string& locale);
    std::string Say(const std::string& key, const std::string& locale) const; // in English to whom it doesn't know
    static std::string Scripts(const std::string& folder); // all files of the folder as one piece of code
    static std::vector<std::string> TextFiles(const std::string& folder, const std::string& locale);
    // The sections of each part of the configuration. The large ones are parts of their own, so that a change elsewhere
    // does not send them again.
    Ref<Dictionary> Parts() const { return PartsOf(*Config()); }
    static Ref<Dictionary> PartsOf(const Dictionary& config);
    static Bytes Packed(std::string_view text); // as clients download it

private:
    struct Source {
        std::string Path;
        std::filesystem::file_time_type Written;
        bool operator==(const Source&) const = default;
    };
    std::vector<Source> Look() const;
    Ref<Dictionary> Listed(std::string_view text); // keeps the download

    std::string _folder, _situation;
    std::vector<Source> _sources;
    std::map<std::string, Bytes, std::less<>> _downloads; // by checksum
    PracticeEdition _latest, _present;
    std::optional<Situation> _played;
    std::vector<Situation> _computerPlayers;
};

} // namespace orvanta
