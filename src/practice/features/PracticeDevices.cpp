/*
 * Gives each player's answer the settings that fit his device. The name of the graphics device
 * arrives with the system facts of a request, the verdict on it is kept with the player, and later
 * worlds read that verdict when the facts don't come again.
 */
#include "model/modifiers/ModifierValues.h"
#include "net/messages/SystemRequest.h"
#include "practice/PracticeFeature.h"
#include "practice/PracticeGame.h"
#include "practice/PracticePlayer.h"

namespace orvanta {
namespace {

bool DrawsInSoftware(const std::string& deviceName) {
    // The words in the list are lower case, so the name has to be lowered too: "LLVMpipe" would
    // not be found otherwise.
    const std::string name = Strings::Lower(deviceName);
    return std::ranges::any_of(std::array{"llvmpipe", "softpipe", "swiftshader", "software", "basic render"},
                               [&](const char* word) { return name.find(word) != name.npos; });
}

// A client tells of its device once, and hears with every world how much it shall ask of it.
class PracticeDevices : public PracticeFeature {
public:
    // The handler is static and works on the exchange alone, so it needs nothing of the feature's
    // object.
    explicit PracticeDevices(const Server& server) { server.Game.OnWorld(&AddSettings); }

private:
    static Ref<List> Networks() { return New<List>(std::initializer_list<Value>{"is"}); } // of adverts
    static void AddSettings(PracticeExchange& exchange) {
        Dictionary& kept = *exchange.Player.Kept;
        if (const auto& facts = exchange.Request.SystemInfo)
            if (const std::string* name = facts->Find("graphicsDeviceName"))
                kept.Set("weak_device", DrawsInSoftware(*name));
        // A player whose device was never told counts as strong. The environment variable
        // overrules a weak verdict by being set at all, whatever it holds, and leaves the kept
        // verdict as it is.
        const bool isWeak = kept["weak_device"].AsBool().value_or(false) && !std::getenv("ORVANTA_FULL_QUALITY");
        exchange.Answer->Set("perf_settings", rules::Record({{"type", "known"},
                                                             {"targetFPS", 60},
                                                             {"ad_types_priority", Networks()},
                                                             {"full_battle_log", true},
                                                             {"trans_msg", true}, // of the chats
                                                             {"shadows", isWeak ? 0 : 2},
                                                             {"Surface_shader_max_quality", isWeak ? 0 : 1},
                                                             {"lend_particle_avalible", !isWeak}}));
    }
};

const PracticeFeature::Registered<PracticeDevices> feature;

} // namespace
} // namespace orvanta
