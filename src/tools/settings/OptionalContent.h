#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

class ContentSettingsPart;
class ResourcesManager;

// The content that a player may have on his device or not: all that the lists for prewarming name.
class OptionalContent : public RefCounted {
public:
    explicit OptionalContent(ResourcesManager& resourcesManager) : _resourcesManager(resourcesManager) {}

    const std::vector<std::string>& AllLables();

    // Each works for one window and ends with its token. The first gives false when there is no such content.
    Task<bool> ShowSizes(Handle<ContentSettingsPart> part, CancellationToken token);
    Task<> DownloadAllLabels(Handle<ContentSettingsPart> part, CancellationToken token);
    void Remove();

private:
    Task<> UpdateDownloadSize(Handle<ContentSettingsPart> part, CancellationToken token);

    ResourcesManager& _resourcesManager;
    std::vector<std::string> _allLabels;
    Task<> _download;
};

} // namespace orvanta
