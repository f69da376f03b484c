/*
 * Answers two web routes with files from the art folder of the content. One takes the rest of the
 * address as the file's name, the other takes an icon's name and finds the file through the kinds;
 * both end in Picture, which reads the file or answers 404.
 */
#include "assets/kinds/KindLibrary.h"
#include "engine/base/Bytes.h"
#include "engine/outside/Peer.h"
#include "engine/scene/Files.h"
#include "practice/PracticeFeature.h"
#include "practice/PracticeGame.h"

namespace orvanta {

namespace {

// It serves the pictures of the art folder, for all that the client loads by address. The icon of a building or unit is
// also found by its class.
class PracticePictures : public PracticeFeature {
public:
    explicit PracticePictures(const Server& server) : _content(server.Game.Content().Folder()) {
        server.Web.On(Route, [this](WebQuestion question) {
            return Task<WebAnswer>::Done(Picture(_content + "/art/", question.Path.substr(Route.size())));
        });
        server.Web.On(IconRoute, [this](WebQuestion question) {
            return Task<WebAnswer>::Done(
                Picture(_content + "/art/", PictureOfIcon(question.Path.substr(IconRoute.size()))));
        });
    }

private:
    static constexpr std::string_view Route = "/pictures/", IconRoute = "/icons/";

    const std::string& PictureOfIcon(const std::string& name) {
        // The table is filled at the first request for an icon; an empty one means that this has
        // not happened yet.
        if (_pictureOfIcon.empty()) {
            const std::shared_ptr<KindLibrary> library = KindLibrary::Read(_content);
            for (const Kind& kind : library->Kinds())
                for (const std::string& icon : kind.IconNames())
                    _pictureOfIcon[icon] = KindLibrary::IconPath(kind) + ".webp";
        }
        // An unknown icon gives an empty name, which has none of the endings below and so leads to
        // 404.
        return _pictureOfIcon[name];
    }

    static WebAnswer Picture(const std::string& folder, const std::string& name) {
        const bool isPicture = name.ends_with(".png") || name.ends_with(".webp") || name.ends_with(".jpg");
        // Names with ".." are not read, so that a request does not climb out of the folder.
        std::optional<Bytes> file =
            isPicture && name.find("..") == name.npos ? Files::Read(folder + name) : std::nullopt;
        return file ? WebAnswer{.Body = std::move(*file)} : WebAnswer{.Status = 404};
    }

    std::string _content;
    std::map<std::string, std::string> _pictureOfIcon;
};

const PracticeFeature::Registered<PracticePictures> feature;

} // namespace

} // namespace orvanta
