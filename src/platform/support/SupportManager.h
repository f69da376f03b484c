#pragma once

#include "engine/base/tasks/Task.h"

namespace orvanta {

class BuildSettingsAsset;
class CustomSupportManager;
class DODAdevizuZezoror;
class LocaleManager;
class SupportDataProvider;

// Writes to support for the player, with the log: on phones in the system's mail program, elsewhere in our own form.
class SupportManager {
public:
    SupportManager(CustomSupportManager& customSupportManager, BuildSettingsAsset& buildSettings,
                   SupportDataProvider& supportDataProvider, LocaleManager& localeManager, DODAdevizuZezoror& plugin)
        : _customSupportManager(customSupportManager)
        , _buildSettings(buildSettings)
        , _supportDataProvider(supportDataProvider)
        , _localeManager(localeManager)
        , _plugin(plugin) {}

    // An empty subject or body takes the usual one. Without a dialog it is sent at once. Failures are in the log.
    Task<> ComposeSupportMessage(bool withoutDialog, std::string subject, std::string body, std::string canvasName,
                                 bool isModal, CancellationToken cancellationToken = {});

private:
    std::string DefaultSubject() const;
    std::string DefaultBody() const;

    CustomSupportManager& _customSupportManager;
    BuildSettingsAsset& _buildSettings;
    SupportDataProvider& _supportDataProvider;
    LocaleManager& _localeManager;
    DODAdevizuZezoror& _plugin;
};

} // namespace orvanta
