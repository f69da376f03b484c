/*
 * Shows how much of the optional content is present out of the whole, keeping both sizes as
 * finished strings so that enabling the part only has to write them again.
 */
#include "ui/settings/ContentSettingsPart.h"

#include "config/texts/FormSettingsConstants.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "engine/scene/Fields.h"
#include "localisation/TextHelper.h"
#include "ui/text/ZoText.h"

namespace orvanta {

static const Registered<ContentSettingsPart> registered;

ContentSettingsPart::~ContentSettingsPart() = default;

void ContentSettingsPart::OnEnable() {
    UIBase::OnEnable();
    ShowValue();
}

// 1572864 bytes divided by 1048576 give "1.5", before TextHelper sees to the decimal sign.
static std::string Mebibytes(int64_t bytes) {
    return TextHelper::WithDecimalSign(Format("{0:0.0}", double(bytes) / (1 << 20)));
}

void ContentSettingsPart::InitContent(const Data& data) {
    // Must come before UpdateDownloadSize, which subtracts from the stored total.
    _data = data;
    _allSize = Mebibytes(data.AllAssetsSize);
    UpdateDownloadSize(data.NeedDownloadAssetsSize);
    AssetsLoadSettings->SetActive(data.ShowAssetsLoad);
}

void ContentSettingsPart::UpdateDownloadSize(int64_t downloadAssetsSize) {
    // Turns what is missing into what is there: 100 MiB in all with 30 to come shows 70.
    _downloadSize = Mebibytes(_data.AllAssetsSize - downloadAssetsSize);
    ShowValue();
}

void ContentSettingsPart::ShowValue() {
    DownloadAssetsValueText->SetText(
        FormatOrAsIs(GlobalConstants::FormSettingsConstants::DownloadStatValueText.Text(), _downloadSize, _allSize));
}

} // namespace orvanta
