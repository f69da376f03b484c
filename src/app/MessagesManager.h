#pragma once

namespace orvanta {

struct DownloadStatus;
enum class MessageDetailsType : int32_t { Normal = 0, Critical = 1 };

class MessagesManager { // floating messages over the game
public:
    void ShowDownloadsSpinner(const DownloadStatus& status);
    void UpdateDownloadsSpinner(const DownloadStatus& status);
    void HideDownloadsSpinner();
    void ShowMessage(std::string_view msg, MessageDetailsType type);
};

} // namespace orvanta
