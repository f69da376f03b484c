/*
 * Finds the address that opened the program and raises UrlData when it differs from the last one.
 * The start and each later opening take the same path: GetUrl reads the address, and UpdateUrl
 * compares it with CurrentUrl and tells the listeners.
 */
#include "platform/links/DeepLinkHandler.h"

#include "core/settings/PlatformHelper.h"
#include "core/settings/StartSettings.h"
#include "engine/base/Container.h"
#include "engine/scene/Application.h"
#include "platform/links/LinkSecrets.h"
#include "platform/social/Steam.h"

namespace orvanta {

DeepLinkHandler::DeepLinkHandler(Steam& steam, LoggerOf<DeepLinkHandler>& logger) : _steam(steam), _logger(logger) {}

DeepLinkHandler::~DeepLinkHandler() {
    // The event does not belong to this object, so the subscription must not outlive it.
    Application::Opened.Remove(this, &DeepLinkHandler::OnOpened);
}

void DeepLinkHandler::Initialize() {
    _logger.Write(LogLevel::Debug, "Initializing");
    Application::Opened.Add(this, &DeepLinkHandler::OnOpened);
    ProcessCurrentUrl();
}

void DeepLinkHandler::OnOpened(std::string_view address) {
    // The event's address goes to the log only; the one to handle is read again through GetUrl.
    _logger.Write(LogLevel::Debug, "Received deepLinkActivated event with value " + LinkSecrets::Masked(address));
    ProcessCurrentUrl();
}

// Steam starts the game with named values in place of an address.
std::string DeepLinkHandler::GetLaunchQuery() const {
    std::string query;
    for (const std::string name : {"data", "external_uid", "launch_options"}) {
        const std::string value = _steam.GetLaunchParam(name).value_or("");
        // Empty values are left out: data "a" and launch_options "b" give
        // "data=a&launch_options=b".
        if (!value.empty()) query += (query.empty() ? "" : "&") + name + "=" + value;
    }
    return query;
}

std::string DeepLinkHandler::GetUrl() const {
    _logger.Write(LogLevel::Information, "Getting url");
    std::string url = Application::LaunchAddress();
    if (PlatformHelper::IsSteam() || PlatformHelper::IsMailRu()) {
        // Launch values replace the address entirely; without them it stays.
        const std::string query = GetLaunchQuery();
        if (!query.empty()) url = "steam://run/" + StartSettings::Text("steam_app_id") + "?" + query;
    }
    _logger.Write(LogLevel::Information, "New url: " + LinkSecrets::Masked(url));
    return url;
}

void DeepLinkHandler::ProcessCurrentUrl() {
    const std::string url = GetUrl();
    if (url.empty()) return _logger.Write(LogLevel::Information, "Url is empty");
    UpdateUrl(url);
}

void DeepLinkHandler::UpdateUrl(const std::string& url) {
    if (url.empty() || url == CurrentUrl) {
        return _logger.Write(LogLevel::Information, "UpdateUrl doing nothing because url is already processed.");
    }
    // Stored before the event, so a listener that calls back with the same address is stopped
    // above.
    CurrentUrl = url;
    UrlData(url);
}

static const RegisteredService<DeepLinkHandler> service;

} // namespace orvanta
