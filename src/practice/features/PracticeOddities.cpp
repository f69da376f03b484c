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
        const std::string& key = i == 2 && path[1] == "actions" ? "0" : path[i];
        pattern += '/';
        for (const char letter : key) {
            const bool isDigit = letter >= '0' && letter <= '9';
            if (!isDigit || pattern.back() != '#') pattern += isDigit ? '#' : letter;
        }
    }
    return pattern;
}

// What a client will hear from newer servers and from broken ones: one odd value at a time, at each distinct place of
// an answer that leads home, to a visit or to a battle, and of the configuration. A test asks for
// /practice/odd/KIND/7/3: the third of a sample that has about each seventh. What belongs to a sample goes by the names
// alone.
class PracticeOddities : public PracticeFeature {
public:
    explicit PracticeOddities(const Server& server) : _game(server.Game) {
        server.Web.On(Route, [this](WebQuestion question) {
            const std::vector<std::string> words = Strings::Split(question.Path.substr(Route.size()), '/');
            const auto number = [&](size_t word) {
                return std::max(word < words.size() ? Strings::ParseInt(words[word]).value_or(0) : 0, 0);
            };
            const std::string text = Choose(words.front(), std::max(number(1), 1), number(2));
            return Task<WebAnswer>::Done(WebAnswer{.Body = Bytes(text.begin(), text.end())});
        });
        server.Web.On(PartRoute, [this](WebQuestion) { return Task<WebAnswer>::Done(WebAnswer{.Body = _part}); });
        _game.Distort = [this](Ref<Dictionary> answer) { return Distort(std::move(answer)); };
    }
    ~PracticeOddities() override { _game.Distort = nullptr; }

private:
    static constexpr std::string_view Route = "/practice/odd/", PartRoute = "/practice/odd_part/";
    static constexpr std::string_view Configuration = "configuration";

    struct Case {
        Path Place;
        Manner How;
        std::string Name(const std::string& kind) const {
            std::string name = kind;
            for (const std::string& key : Place) name += "/" + key;
            return name + " " + NameOf(How);
        }
    };

    static std::string_view KindOf(const Dictionary& answer) {
        if (answer.Contains("visit_world")) return "visit";
        return answer.Contains("opponent") ? "battle" : answer.Contains("world") ? "home" : "";
    }

    static void List(const Value& tree, Path& place, std::set<std::string>& known, std::vector<Case>& cases) {
        if (!place.empty() && known.insert(Pattern(place)).second) {
            for (const Manner manner : MembersOf<Manner>()) {
                if (Fits(manner, tree)) cases.push_back({place, manner});
            }
        }
        const auto below = [&](std::string key, const Value& value) {
            place.push_back(std::move(key));
            List(value, place, known, cases);
            place.pop_back();
        };
        if (const Dictionary* record = tree.AsDictionary()) {
            for (const auto& [key, value] : *record) below(key, value);
        } else if (const orvanta::List* list = tree.AsList()) {
            for (int32_t i = 0; i < list->Count(); ++i) below(std::to_string(i), (*list)[i]);
        }
    }

    // What it is, "end" after the last one. 0 ends all oddity.
    std::string Choose(const std::string& kind, int32_t every, int32_t number) {
        _chosen.reset();
        if (number <= 0) return "nothing";
        std::vector<Case>& cases = _cases[kind];
        if (cases.empty()) {
            Path place;
            std::set<std::string> known;
            List(kind == Configuration ? Value(_game.Content().Parts()) : _answers[kind], place, known, cases);
            std::erase_if(cases, [&](const Case& one) {
                return Strings::Hash(Pattern(one.Place) + NameOf(one.How)) % every != 0;
            });
        }
        if (size_t(number) > cases.size()) return "end";
        _chosen = cases[size_t(number) - 1];
        _isConfiguration = kind == Configuration;
        if (_isConfiguration) PackPart();
        return _chosen->Name(kind);
    }

    void PackPart() {
        const Value parts = Distorted(_game.Content().Parts(), _chosen->Place, _chosen->How);
        const Value& part = (*parts.AsDictionary())[_chosen->Place[0]];
        _part = PracticeContent::Packed(Json::Write(Record({{"configs", part}})));
    }

    Ref<Dictionary> Distort(Ref<Dictionary> answer) {
        if (!_chosen) {
            if (const std::string_view kind = KindOf(*answer); !kind.empty())
                _answers[std::string(kind)] = Value(answer).DeepCopy();
            return answer;
        }
        // Who says odd things agrees with himself: the rules here have the plain ones, and would refuse what comes of
        // it.
        if (Dictionary* system = (*answer)["system"].AsDictionary()) system->Remove("errors");
        const Value odd =
            _isConfiguration ? ListedPart(answer) : Distorted(Value(answer), _chosen->Place, _chosen->How);
        return Ref<Dictionary>(odd.AsDictionary());
    }

    Value ListedPart(const Value& answer) const {
        const std::string md5 = Core::CryptoUtils::GetMd5FromBytes(_part);
        const Value copy = answer.DeepCopy();
        FindPath(copy.AsDictionary(), {"system", "configs", "config_parts"})
            ->AsDictionary()
            ->Set(_chosen->Place[0], Record({{"config_url", std::string(PartRoute) + md5}, {"md5", md5}}));
        return copy;
    }

    PracticeGame& _game;
    // Hold the last of each kind, before anything was odd.
    std::map<std::string, Value> _answers;
    std::map<std::string, std::vector<Case>> _cases;
    std::optional<Case> _chosen;
    bool _isConfiguration = false;
    Bytes _part;
};

const PracticeFeature::Registered<PracticeOddities> feature;

} // namespace
} // namespace orvanta
