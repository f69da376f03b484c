#pragma once

#include "ui/forms/UIBase.h"

namespace orvanta {

class ZoText;

// How much of the optional content is on the device, with the buttons that download or remove it. Two forms show it.
class ContentSettingsPart : public UIBase {
public:
    struct Data {
        // Both count bytes.
        int64_t AllAssetsSize = 0, NeedDownloadAssetsSize = 0;
        bool ShowAssetsLoad = true; // The content can be downloaded and removed.
    };
    ~ContentSettingsPart() override;
    void OnEnable() override;

    UIAction<> DownloadAssetsEvent, RemoveAssetsEvent;
    void InitContent(const Data& data);
    // Counts the bytes that are still to come.
    void UpdateDownloadSize(int64_t downloadAssetsSize);

    Handle<ZoText> DownloadAssetsValueText;
    Handle<SceneObject> AssetsLoadSettings;

private:
    void OnDownloadAssets() { InvokeUIAction(DownloadAssetsEvent); }
    void OnRemoveAssets() { InvokeUIAction(RemoveAssetsEvent); }
    void ShowValue();

    Data _data;
    // Both count mebibytes.
    std::string _allSize = "-", _downloadSize = "-";
    BOOST_DESCRIBE_CLASS(ContentSettingsPart, (UIBase), (DownloadAssetsValueText, AssetsLoadSettings), (),
                         (OnDownloadAssets, OnRemoveAssets))
};

} // namespace orvanta
