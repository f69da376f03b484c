#pragma once

#include "engine/base/Ref.h"
#include "engine/base/tasks/Task.h"

namespace orvanta {

class MigrationService;
class PlayerPrefsManager;
class TavikHolder;
class UserInfo;

// Is one step from an older form of the local data to the next.
class MigrationBase {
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

    // Gives false when the game never ran on this device.
    bool HasAnyMigration();
    Task<> Run(CancellationToken cancellationToken);

private:
    Task<bool> Migrate(int32_t version, CancellationToken cancellationToken);

    std::map<int32_t, std::unique_ptr<MigrationBase>> _migrations;
};

} // namespace orvanta
