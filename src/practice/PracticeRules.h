#pragma once

#include "engine/base/Value.h"
#include "engine/base/tasks/Task.h"

namespace orvanta {

class ProtocolCipher;

// The rules engine on the server's side of the wire: the same classes as the client's, with services of their own. It
// takes the places of the static locator, so it can't live in the process of a playing client.
class PracticeRules {
public:
    explicit PracticeRules(std::string serverUrl);
    ~PracticeRules();
    PracticeRules(const PracticeRules&) = delete;

    struct Book;                                                   // a configuration, and the scripts that read it
    Task<std::shared_ptr<Book>> Load(Value versions);              // downloads it from the server, as every client does
    std::shared_ptr<Book> GoBy(std::shared_ptr<Book> book);        // from now on; gives the one before
    const std::shared_ptr<Book>& Present() const { return _book; } // an empty one at first

    // Carries out one command record on a player's world. "" when its changes are those that the client has sent; else
    // the world is as before, and this is the error's code.
    std::string Carry(const Ref<Dictionary>& world, const Dictionary& record);
    // The same for a battle, which changes the opponent's world too, also when it fails. `command` is replaced by one
    // with the server's results. The changes of a battle that nobody has finished are not compared.
    std::string CarryBattle(const Ref<Dictionary>& world, const Ref<Dictionary>& opponent, Ref<Dictionary>& command,
                            bool claimsChanges);

    // What the waves of a mission have won in this base, by the damage that the command tells of. Its player sees the
    // same.
    int32_t StarsOfWaves(const Ref<Dictionary>& base, const Ref<Dictionary>& command);

    // Why the last command was refused, for whoever looks for a fault. "" when it was not.
    std::string TakeReason() { return std::exchange(_reason, {}); }

    ProtocolCipher& Cipher();

private:
    std::string Execute(const Ref<Dictionary>& world, const Ref<Dictionary>& wish, const Dictionary* claim);
    std::string Refuse(std::string_view code, std::string reason);

    struct Services;
    std::unique_ptr<Services> _services;
    std::shared_ptr<Book> _book;
    std::string _reason;
};

} // namespace orvanta
