/*
 * Makes the attachment of a support request. The dump, with a screenshot if wanted, is packed,
 * written as Base64, enciphered and written as Base64 again, so a reader has to undo the steps in
 * the opposite order. Errors end in the log, and the caller gets an empty string.
 */
#include "platform/support/SupportDataProvider.h"

#include "assets/remote/TextureScaler.h"
#include "core/io/HttpTransport.h"
#include "core/io/ProtocolCipher.h"
#include "core/log/zoLog.h"
#include "engine/base/tasks/Frame.h"
#include "engine/draw/Texture.h"
#include "engine/scene/Screen.h"
#include "platform/support/GameLogDumpGenerator.h"

namespace orvanta {

Task<std::string> SupportDataProvider::CreateEncryptedB64Logs(bool withScreenshot) {
    try {
        co_await Frame::OnMainThread();
        std::string dump = co_await _gameLogDumpGenerator.Generate();
        // Base64 keeps the JPEG bytes from breaking a dump that is otherwise text.
        if (withScreenshot) dump += "----SCREENSHOT----\n" + ToBase64(co_await CreateScreenshot()) + "\n";
        const std::optional<Bytes> packed = co_await _compressHelper.Compress(Bytes(dump.begin(), dump.end()));
        if (!packed) throw InvalidOperationError("The log could not be packed");
        const std::string text = ToBase64(*packed);
        const std::optional<Bytes> secret = _protocolCipher.Encrypt(Bytes(text.begin(), text.end()));
        if (!secret) throw InvalidOperationError("The log could not be enciphered");
        co_return ToBase64(*secret);
    } catch (...) {
        zoLog::Error("SupportDataProvider", "Error in CreateEncryptedB64Logs", std::current_exception());
    }
    co_return std::string();
}

Task<Bytes> SupportDataProvider::CreateScreenshot() {
    // The picture then has the whole interface on it.
    co_await Frame::Reach(FramePhase::EndOfFrame);
    const int32_t width = Screen::Width(), height = Screen::Height();
    const Handle<Texture2D> picture = Texture2D::Make(width, height, TextureFormat::Rgb24);
    picture->ReadPixels({0, 0, static_cast<float>(width), static_cast<float>(height)}, 0, 0);
    // Narrower screens keep their size. 1600 x 900 gives a ratio of 0.5 and so 800 x 450; a
    // fraction in the height is cut off. The texture has to stay readable for the encoding below.
    if (width > NewWidth) {
        const float ratio = static_cast<float>(NewWidth) / static_cast<float>(width);
        co_await TextureScaler::Scale(picture, NewWidth, static_cast<int32_t>(ratio * static_cast<float>(height)),
                                      /*makeNoReadable=*/false, /*pixelsOnFrame=*/100'000);
    }
    // The worker uses the texture by reference, so it may be destroyed only after this wait.
    const Bytes jpeg = co_await RunOnWorker<Bytes>([&picture] { return picture->EncodeToJpeg(50); });
    DestroyObject(picture.Get());
    co_return jpeg;
}

} // namespace orvanta
