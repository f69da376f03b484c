#include "core/io/CoreCryptoUtils.h"
#include "engine/base/text/Json.h"
#include "engine/base/text/Strings.h"
#include "engine/outside/Peer.h"
#include "model/modifiers/ModifierValues.h"
#include "practice/Oddity.h"
#include "practice/PracticeFeature.h"
#include "practice/PracticeGame.h"

namespace orvanta {
namespace {

using rules::Record;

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
    static constexpr std::string_view Route = "/practice/odd", ListRoute = "/practice/odd/", PartRoute = "/odd_parts/";
    static constexpr std::string_view Configuration = "configuration";

    static Task<WebAnswer> Said(const std::string& text) {
        return Task<WebAnswer>::Done(WebAnswer{.Body = Bytes(text.begin(), text.end())});
    }

    static std::string_view KindOf(const Dictionary& answer) {
        if (answer.Contains("visit_world")) return "visit";
        return answer.Contains("opponent") ? "battle" : answer.Contains("world") ? "home" : "";
    }

    std::vector<std::string> NamesOf(const std::string& kind) {
        return Oddity::NamesIn(kind == Configuration ? Value(_game.Content().Parts()) : _answers[kind], kind);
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
            const std::optional<Oddity> one = Oddity::Named(name);
            if (!one) continue;
            if (one->FirstWord() == Configuration) {
                parts = one->In(parts);
                oddParts.insert(one->SecondWord());
            } else {
                _inAnswers.push_back(*one);
            }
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
        for (const Oddity& one : _inAnswers) odd = one.In(odd);
        return Ref<Dictionary>(odd.AsDictionary());
    }

    PracticeGame& _game;
    std::map<std::string, Value> _answers; // the last of each kind, before anything was odd
    bool _isPlain = true;
    std::vector<Oddity> _inAnswers;
    // Odd parts of the configuration: as an answer lists them, and packed under their checksums.
    Ref<Dictionary> _listedParts = New<Dictionary>();
    std::map<std::string, Bytes> _parts;
};

const PracticeFeature::Registered<PracticeOddities> feature;

} // namespace
} // namespace orvanta
