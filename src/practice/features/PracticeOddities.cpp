#include "core/io/CoreCryptoUtils.h"
#include "engine/base/text/Json.h"
#include "engine/base/text/Strings.h"
#include "engine/outside/Peer.h"
#include "model/modifiers/ModifierValues.h"
#include "practice/PracticeFeature.h"
#include "practice/PracticeGame.h"

namespace orvanta {
namespace {

using rules::Record;
using Path = std::vector<std::string>;

enum class Manner { None, Absent, OtherKind, OutOfRange, UnknownName };
BOOST_DESCRIBE_ENUM(Manner, None, Absent, OtherKind, OutOfRange, UnknownName)

constexpr const char* unknownName = "unheard_of";

bool IsNumber(const Value& value) {
    return value.AsInt() || value.AsLong() || value.AsFloat() || value.AsDouble();
}

bool Fits(Manner manner, const Value& value) {
    if (manner == Manner::OutOfRange) return IsNumber(value);
    if (manner == Manner::UnknownName) return IsNumber(value) || value.AsText() || value.AsDictionary();
    return true;
}

Value Odd(Manner manner, const Value& value) {
    constexpr int32_t huge = 2'000'000'000, unknownNumber = 77'777'777;
    if (manner == Manner::None) return {};
    if (manner == Manner::OutOfRange) return huge;
    if (manner == Manner::OtherKind) {
        if (value.AsText()) return 7;
        return value.AsDictionary() ? Value(New<List>()) : value.AsList() ? Value(New<Dictionary>()) : Value("odd");
    }
    const Dictionary* record = value.AsDictionary();
    if (!record) return value.AsText() ? Value(unknownName) : Value(unknownNumber);
    const Ref<Dictionary> longer = record->Copy();
    longer->Set(unknownName, record->Count() > 0 ? record->begin()->second : Value(1));
    return longer;
}

// Only what leads to the odd value is copied.
Value Distorted(const Value& tree, std::span<const std::string> path, Manner manner) {
    if (path.empty()) return Odd(manner, tree);
    const bool goes = path.size() == 1 && manner == Manner::Absent;
    if (const Dictionary* record = tree.AsDictionary()) {
        const Value* below = record->Find(path[0]);
        if (!below) return tree;
        const Ref<Dictionary> copy = record->Copy();
        if (goes)
            copy->Remove(path[0]);
        else
            copy->Set(path[0], Distorted(*below, path.subspan(1), manner));
        return copy;
    }
    const List* list = tree.AsList();
    const int32_t place = Strings::ParseInt(path[0]).value_or(0);
    if (!list || place >= list->Count()) return tree;
    const auto copy = New<List>(*list);
    if (goes)
        copy->RemoveAt(place);
    else
        copy->Set(place, Distorted((*list)[place], path.subspan(1), manner));
    return copy;
}

// "map/7/x" and "map/12/x" are one place: the first one stands for all. So does the first command's list of rules.
std::string Pattern(const Path& path) {
    std::string pattern;
    for (size_t i = 0; i < path.size(); ++i) {
        const std::string& key = i == 3 && path[2] == "actions" ? "0" : path[i];
        pattern += '/';
        for (const char letter : key) {
            const bool isDigit = letter >= '0' && letter <= '9';
            if (!isDigit || pattern.back() != '#') pattern += isDigit ? '#' : letter;
        }
    }
    return pattern;
}

// What a client will hear from newer servers and from broken ones: odd values in an answer that leads home, to a visit
// or to a battle, and in the configuration. /practice/odd/KIND lists each distinct place, in each manner that suits it.
// What is posted to /practice/odd, a name in each line, is odd until something else is posted.
class PracticeOddities : public PracticeFeature {
public:
    explicit PracticeOddities(const Server& server) : _game(server.Game) {
        server.Web.On(ListRoute, [this](WebQuestion question) {
            return Said(Strings::Join("\n", NamesOf(question.Path.substr(ListRoute.size()))));
        });
        server.Web.On(Route, [this](WebQuestion question) {
            Choose({question.Body.begin(), question.Body.end()});
            return Said("");
        });
        server.Web.On(PartRoute, [this](WebQuestion question) {
            return Task<WebAnswer>::Done(WebAnswer{.Body = _parts[question.Path.substr(PartRoute.size())]});
        });
        _game.Distort = [this](Ref<Dictionary> answer) { return Distort(std::move(answer)); };
    }
    ~PracticeOddities() override { _game.Distort = nullptr; }

private:
    static constexpr std::string_view Route = "/practice/odd", ListRoute = "/practice/odd/",
                                      PartRoute = "/practice/odd_part/";
    static constexpr std::string_view Configuration = "configuration";

    struct Case {
        Path Place;
        Manner How;
    };

    static Task<WebAnswer> Said(const std::string& text) {
        return Task<WebAnswer>::Done(WebAnswer{.Body = Bytes(text.begin(), text.end())});
    }

    static std::string_view KindOf(const Dictionary& answer) {
        if (answer.Contains("visit_world")) return "visit";
        return answer.Contains("opponent") ? "battle" : answer.Contains("world") ? "home" : "";
    }

    // The first word of a place is the kind.
    std::vector<std::string> NamesOf(const std::string& kind) {
        Path place{kind};
        std::set<std::string> known;
        std::vector<std::string> names;
        List(kind == Configuration ? Value(_game.Content().Parts()) : _answers[kind], place, known, names);
        return names;
    }

    static void List(const Value& tree, Path& place, std::set<std::string>& known, std::vector<std::string>& names) {
        if (place.size() > 1 && known.insert(Pattern(place)).second) {
            for (const Manner manner : MembersOf<Manner>()) {
                if (Fits(manner, tree)) names.push_back(Strings::Join("/", place) + " " + NameOf(manner));
            }
        }
        const auto below = [&](std::string key, const Value& value) {
            place.push_back(std::move(key));
            List(value, place, known, names);
            place.pop_back();
        };
        if (const Dictionary* record = tree.AsDictionary()) {
            for (const auto& [key, value] : *record) below(key, value);
        } else if (const orvanta::List* list = tree.AsList()) {
            for (int32_t i = 0; i < list->Count(); ++i) below(std::to_string(i), (*list)[i]);
        }
    }

    void Choose(const std::string& text) {
        _inAnswers.clear();
        _parts.clear();
        _listedParts = New<Dictionary>();
        Value parts = _game.Content().Parts();
        std::vector<std::string> names = Strings::Split(text, '\n');
        // What goes from a list moves what stands behind it, so the last one is first.
        std::ranges::reverse(names);
        std::set<std::string> oddParts;
        for (const std::string& name : names) {
            const size_t end = name.rfind(' ');
            const auto how = end == std::string::npos ? std::nullopt : EnumNamed<Manner>(name.substr(end + 1));
            if (!how) continue;
            Path place = Strings::Split(name.substr(0, end), '/');
            const bool isConfiguration = place.front() == Configuration;
            place.erase(place.begin());
            if (!isConfiguration) {
                _inAnswers.push_back({std::move(place), *how});
                continue;
            }
            parts = Distorted(parts, place, *how);
            oddParts.insert(place.front());
        }
        for (const std::string& name : oddParts) _listedParts->Set(name, Packed((*parts.AsDictionary())[name]));
        _isPlain = _inAnswers.empty() && oddParts.empty();
    }

    Value Packed(const Value& part) {
        Bytes packed = PracticeContent::Packed(Json::Write(Record({{"configs", part}})));
        const std::string md5 = Core::CryptoUtils::GetMd5FromBytes(packed);
        _parts[md5] = std::move(packed);
        return Record({{"config_url", std::string(PartRoute) + md5}, {"md5", md5}});
    }

    Ref<Dictionary> Distort(Ref<Dictionary> answer) {
        if (_isPlain) {
            if (const std::string_view kind = KindOf(*answer); !kind.empty())
                _answers[std::string(kind)] = Value(answer).DeepCopy();
            return answer;
        }
        // Who says odd things agrees with himself: the rules here have the plain ones, and would refuse what comes of
        // it.
        if (Dictionary* system = (*answer)["system"].AsDictionary()) system->Remove("errors");
        Value odd = Value(answer).DeepCopy();
        if (const Value* listed = FindPath(odd.AsDictionary(), {"system", "configs", "config_parts"})) {
            for (const auto& [name, part] : *_listedParts) listed->AsDictionary()->Set(name, part);
        }
        for (const Case& one : _inAnswers) odd = Distorted(odd, one.Place, one.How);
        return Ref<Dictionary>(odd.AsDictionary());
    }

    PracticeGame& _game;
    // Hold the last of each kind, before anything was odd.
    std::map<std::string, Value> _answers;
    bool _isPlain = true;
    std::vector<Case> _inAnswers;
    // Odd parts of the configuration: as an answer lists them, and packed under their checksums.
    Ref<Dictionary> _listedParts = New<Dictionary>();
    std::map<std::string, Bytes> _parts;
};

const PracticeFeature::Registered<PracticeOddities> feature;

} // namespace
} // namespace orvanta
