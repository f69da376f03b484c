/*
 * Runs picture and colour views against a local web server, the file cache and the download
 * manager. The fixture encodes one JPEG and answers requests with it, but the answer for /slow.jpg
 * waits until a test completes slow, so the test decides which of two downloads ends first. Ask
 * puts a url into the model, and the callback appends the outcome to told. Frames are driven by
 * hand until a condition holds.
 */
#include "ui/mvvm/views/ImageViews.h"

#include "assets/remote/TextureDownloadManager.h"
#include "core/io/FileCache.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Bytes.h"
#include "engine/outside/Peer.h"
#include "ui/mvvm/BoundViews.h"

namespace orvanta {

namespace {

class PictureViewModel : public ViewModel<int32_t> {
public:
    Property<PictureByUrl> Picture;
    Property<float> Heat;
    Property<Ref<FillAmountParams>> Fill;
    void UpdateStaticData() override {}
    BOOST_DESCRIBE_CLASS(PictureViewModel, (), (Picture, Heat, Fill), (), ())
};
const BindableViewModel<PictureViewModel> pictureViewModel;

class PictureHolder : public ViewModelHolder<PictureViewModel> {};
const Registered<PictureHolder> pictureHolder;

// Both parameters are taken by value, so they live in the coroutine frame while the answer waits.
Task<WebAnswer> AnswerWith(Bytes file, Task<> when) {
    co_await when;
    co_return WebAnswer{200, {}, file};
}

} // namespace

class ImageViewsTest : public BoundViews<PictureHolder> {
protected:
    ImageViewsTest() {
        // Twice as wide as high: fitted into 100 x 100 it becomes 100 x 50, which shows that the
        // ratio is kept.
        const Handle<Texture2D> picture = Texture2D::Make(200, 100);
        const Bytes file = picture->EncodeToJpeg(90);
        DestroyObject(picture);
        server.On("/", [this, file](WebQuestion question) {
            return AnswerWith(file, question.Path == "/slow.jpg" ? slow.Awaited() : Task<>::Done());
        });
        // A picture left from an earlier run could come without a request, and the slow one would
        // no longer be late.
        cache.ClearForce();
        StaticDependenciesHolder::TextureDownloadManager = manager;
        holder.SetViewModel(model);
    }
    // The static entry would otherwise outlive the manager, which is a member of this fixture.
    ~ImageViewsTest() override { StaticDependenciesHolder::TextureDownloadManager.Clear(); }
    void Ask(const std::string& name) {
        const std::string url = "http://127.0.0.1:" + std::to_string(server.Port()) + "/" + name;
        model->Picture.SetValue(
            New<MvvmParam<std::string, bool>>(url, [this, name](bool ok) { told += name + (ok ? " " : "? "); }));
    }
    // Gives up after 20000 rounds of at least 200 microseconds, so no sooner than 4 seconds, and
    // then fails. The condition is asked once more at the end, so it must be repeatable.
    void FramesUntil(const std::function<bool()>& condition) { // the other side needs real time
        for (int32_t i = 0; i < 20000 && !condition(); ++i) {
            UiFrame(0.001f);
            std::this_thread::sleep_for(std::chrono::microseconds(200));
        }
        EXPECT_TRUE(condition());
    }

    // Port 0 lets the system pick a free one, which is why the urls ask for Port().
    WebServer server{"127.0.0.1:0"};
    CompletionSource<void> slow;
    FileCache cache;
    TextureDownloadManager manager{cache};
    Ref<PictureViewModel> model = New<PictureViewModel>();
    std::string told;
};

TEST_F(ImageViewsTest, APictureThatComesLateReplacesNoNewerOne) {
    auto& view = Bound<AdjustablLoadTexture2dView>("Logo", "Picture", With<RawImage>());
    const RawImage& logo = *view.GetComponent<RawImage>();
    Ask("slow.jpg");
    Ask("fast.jpg");
    // Only the fast answer can end this wait, as the slow one is still held back.
    FramesUntil([&] { return !told.empty(); });
    const Handle<Texture> shown = logo.GetTexture();
    EXPECT_TRUE(shown);
    // It is as large as it fits into 100 x 100.
    EXPECT_EQ(logo.Rectangle().SizeDelta(), (Vector2{100, 50}));
    slow.TrySetResult();
    // The picture is in the pool, and still not shown.
    FramesUntil([&] {
        const auto item = manager.GetPoolItem("http://127.0.0.1:" + std::to_string(server.Port()) + "/slow.jpg");
        return item && item->Texture;
    });
    // A few more frames give a late picture the chance to show itself wrongly.
    for (int32_t i = 0; i < 3; ++i) UiFrame();
    EXPECT_TRUE(logo.GetTexture() == shown);
    // The overtaken request is not answered at all, and a failed one would have left "fast.jpg? ".
    EXPECT_EQ(told, "fast.jpg ");
}

TEST_F(ImageViewsTest, TheFirstRangeThatHoldsTheValueGivesTheColour) {
    auto& view = Bound<ColorRangeView>("Heat", "Heat", With<Image>(), [](ColorRangeView& one) {
        // 0.5 ends the first range and starts the second. Red as the result means that a range
        // holds its lower bound but not its upper one.
        one.ColorRanges = {{0, 0.5f, {0, 0, 1, 1}}, {0.5f, 1, {1, 0, 0, 1}}};
    });
    model->Heat.SetValue(0.5f);
    EXPECT_EQ(view.GetComponent<Image>()->GetColor(), Color(1, 0, 0, 1));
    // The value lies in no range, so the colour stays.
    model->Heat.SetValue(1);
    EXPECT_EQ(view.GetComponent<Image>()->GetColor(), Color(1, 0, 0, 1));
}

} // namespace orvanta
