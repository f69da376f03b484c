#pragma once

#include "engine/base/tasks/Task.h"

namespace orvanta {

class ZoIdAuthenticator { // signs in with the maker's account
public:
    struct Account {
        std::string Uid, UidToken;
    };
    Task<Account> Authenticate(CancellationToken cancellationToken);
};

} // namespace orvanta
