#pragma once

#include "engine/base/Ref.h"
#include "engine/base/tasks/Task.h"

namespace orvanta {

class MigrationService;
class PlayerPrefsManager;
class TavikHolder;
class UserInfo;

class MigrationBase { // one step from an older form of the local data to the next
public:
    virtual ~MigrationBase() = default;
    virtual Task<> Run(MigrationService& service, CancellationToken cancellationToken) = 0;
};

// Brings data that older builds have kept on this device into the form that this build expects.
class MigrationService : public RefCounted {
public:
    MigrationService(orvanta::TavikHolder& tavikHolder, orvanta::PlayerPrefsManager& playerPrefsManager,
                     orvanta::UserInfo& userInfo);
    ~MigrationService() override;

    orvanta::TavikHolder& TavikHolder;
    orvanta::PlayerPrefsManager& PlayerPrefsManager;
    orvanta::UserInfo& UserInfo;

    bool HasAnyMigration(); // false: the game never ran on this device
    Task<> Run(CancellationToken cancellationToken);

private:
    Task<bool> Migrate(int32_t version, CancellationToken cancellationToken);

    std::map<int32_t, std::unique_ptr<MigrationBase>> _migrations;
};

} // namespace orvanta
