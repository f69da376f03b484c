#pragma once

#include "ui/forms/UIBase.h"

namespace orvanta {

class ZoText;

// How much of the optional content is on the device, with the buttons that download or remove it. Two forms show it.
class ContentSettingsPart : public UIBase {
public:
    struct Data {
        int64_t AllAssetsSize = 0, NeedDownloadAssetsSize = 0; // bytes
        // The content can be downloaded and removed.
        bool ShowAssetsLoad = true;
    };
    ~ContentSettingsPart() override;
    void OnEnable() override;

    UIAction<> DownloadAssetsEvent, RemoveAssetsEvent;
    void InitContent(const Data& data);
    void UpdateDownloadSize(int64_t downloadAssetsSize); // bytes that are still to come

    Handle<ZoText> DownloadAssetsValueText;
    Handle<SceneObject> AssetsLoadSettings;

private:
    void OnDownloadAssets() { InvokeUIAction(DownloadAssetsEvent); }
    void OnRemoveAssets() { InvokeUIAction(RemoveAssetsEvent); }
    void ShowValue();

    Data _data;
    std::string _allSize = "-", _downloadSize = "-"; // mebibytes
    BOOST_DESCRIBE_CLASS(ContentSettingsPart, (UIBase), (DownloadAssetsValueText, AssetsLoadSettings), (),
                         (OnDownloadAssets, OnRemoveAssets))
};

} // namespace orvanta
