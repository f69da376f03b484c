#include "engine/base/Bytes.h"
#include "engine/outside/Peer.h"
#include "engine/scene/Files.h"
#include "practice/PracticeFeature.h"
#include "practice/PracticeGame.h"

namespace orvanta {

namespace {

// It serves the pictures of the art folder, for all that the client loads by address.
class PracticePictures : public PracticeFeature {
public:
    explicit PracticePictures(const Server& server) {
        server.Web.On(Route, [folder = server.Game.Content().Folder() + "/art/"](WebQuestion question) {
            return Task<WebAnswer>::Done(Picture(folder, question.Path.substr(Route.size())));
        });
    }

private:
    static constexpr std::string_view Route = "/pictures/";

    static WebAnswer Picture(const std::string& folder, const std::string& name) {
        const bool isPicture = name.ends_with(".png") || name.ends_with(".webp") || name.ends_with(".jpg");
        std::optional<Bytes> file =
            isPicture && name.find("..") == name.npos ? Files::Read(folder + name) : std::nullopt;
        return file ? WebAnswer{.Body = std::move(*file)} : WebAnswer{.Status = 404};
    }
};

const PracticeFeature::Registered<PracticePictures> feature;

} // namespace

} // namespace orvanta
