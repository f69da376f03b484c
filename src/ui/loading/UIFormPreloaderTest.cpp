/*
 * Runs the loading screen in a small test scene and checks its bar, its texts and its support
 * button. The fixture builds the form with the parts these tests read, then time passes only as
 * frames of 0.02 seconds are played. Each test gives the form an order, plays some frames and
 * looks at the bar's fill or at what is shown.
 */
#include "ui/loading/UIFormPreloader.h"

#include "core/tasks/Job.h"
#include "engine/scene/SceneTest.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "localisation/TestLocale.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/text/ZoText.h"

namespace orvanta {
namespace {

class UIFormPreloaderTest : public SceneTest {
protected:
    // The object stays inactive until its parts are assigned, so the form finds them when it is
    // first enabled.
    UIFormPreloaderTest() {
        SceneObject::Create("jobs").AddComponent<JobManager>();
        JobManager::instance();
        SceneObject& object = SceneObject::Create("Form");
        object.SetActive(false);
        RectTransform::AddTo(object);
        form = &object.AddComponent<UIFormPreloader>();
        form->EnableShips = false;
        form->progress = &Child<Image>();
        form->loadingText = &Child<ZoText>();
        form->hintText = &Child<ZoText>();
        form->SupportButonText = &Child<ZoText>();
        form->SupportButton = &Child<ZO_Btn>();
        form->progress->SetType(ImageType::Filled);
        object.SetActive(true);
        // The form hid itself when it woke up.
        object.SetActive(true);
        Frame(0.02f);
    }
    template <class T> T& Child() {
        SceneObject& object = SceneObject::Create("Part", &form->GetTransform());
        RectTransform::AddTo(object);
        return object.AddComponent<T>();
    }
    void Run(float seconds) {
        // Rounding keeps a float quotient just below a whole number from losing a frame: 14.5
        // seconds are 725 frames, 0.02 seconds are one.
        for (int32_t i = Maths::RoundToInt(seconds / 0.02f); i > 0; --i) Frame(0.02f);
    }
    static bool IsShown(const Component& part) { return part.GetSceneObject().ActiveSelf(); }
    float Bar() const { return form->progress->FillAmount(); }

    TestLocale locale;
    UIFormPreloader* form = nullptr;
};

} // namespace

TEST_F(UIFormPreloaderTest, TheBarGlidesForwardAndOnlyStartsAnewWhenTold) {
    form->SetTargetValue(0.7f);
    Run(1);
    EXPECT_GT(Bar(), 0.15f);
    EXPECT_LT(Bar(), 0.5f);
    // The bar never goes back.
    form->SetTargetValue(0.05f);
    Run(30);
    EXPECT_NEAR(Bar(), 0.7f, 0.01f);
    form->PauseProgress = true;
    form->SetTargetValue(1);
    Run(5);
    EXPECT_NEAR(Bar(), 0.7f, 0.01f);
    form->PauseProgress = false;
    // A single frame must carry the bar from about 0.7 past 0.8, so the target set during the
    // pause still counts and the step isn't a small fixed one.
    Run(0.02f);
    EXPECT_GT(Bar(), 0.8f);
    form->ReloadData();
    EXPECT_EQ(Bar(), 0);
    // No new target is given here: the 1 from before the restart must still hold.
    Run(30);
    EXPECT_GT(Bar(), 0.95f);
}

TEST_F(UIFormPreloaderTest, TextsWaitForTheirFontAndHelpForTheImpatient) {
    EXPECT_FALSE(IsShown(*form->hintText));
    form->EnableText();
    EXPECT_TRUE(IsShown(*form->hintText));
    EXPECT_FALSE(form->hintText->GetText().empty());
    // With the constructor's one frame this makes 14.52 seconds, just short of the delay of 15;
    // one more second passes it.
    Run(14.5f);
    EXPECT_FALSE(IsShown(*form->SupportButton));
    Run(1);
    EXPECT_TRUE(IsShown(*form->SupportButton));
}

} // namespace orvanta
