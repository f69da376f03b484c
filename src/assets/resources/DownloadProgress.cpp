/*
 * Writes the megabytes of a running download into the status line, once a frame from TrackProgress
 * until the load is done or no longer valid.
 */
#include "assets/resources/DownloadProgress.h"

#include "assets/resources/LoadingProgressState.h"
#include "engine/base/tasks/Frame.h"
#include "engine/base/text/Format.h"
#include "localisation/TextHelper.h"

namespace orvanta {

namespace {
// For example, 1572864 bytes are 1.5 MB and are formatted as "1.50" before the decimal sign is
// adapted.
std::string Megabytes(int64_t bytes) {
    constexpr float BytesToMB = 1.0f / 1048576;
    return TextHelper::WithDecimalSign(Format("{0:N2}", static_cast<float>(bytes) * BytesToMB));
}
} // namespace

void DownloadProgress::TrackProgress(AssetLoad<bool> operation) {
    if (!operation.IsValid()) return;
    _handle = std::move(operation);
    // Must be set before Update starts, because Show puts it into the first line.
    _totalMbBytes = Megabytes(_handle.GetDownloadStatus().TotalBytes);
    Update().Forget();
}

Task<> DownloadProgress::Update() {
    while (_handle.IsValid() && !_handle.IsDone()) {
        Show(Megabytes(_handle.GetDownloadStatus().DownloadedBytes));
        co_await Frame::Next();
    }
    // The last frame may have shown less than the total, so the line is closed with the full
    // amount.
    Show(_totalMbBytes);
}

void DownloadProgress::Show(const std::string& done) {
    _preloader.OnStatusChanged(Format("{0}mb/{1}mb", done, _totalMbBytes));
}

} // namespace orvanta
