#include "practice/journey/JourneyWatch.h"

#include "core/log/LogManager.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Lacks.h"
#include "engine/base/tasks/Frame.h"
#include "engine/base/tasks/Time.h"
#include "engine/base/text/Json.h"
#include "engine/base/text/Strings.h"
#include "engine/draw/ScreenShot.h"
#include "engine/scene/Files.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Screen.h"
#include "engine/ui/input/Input.h"
#include "model/world/LibModel.h"
#include "practice/journey/PlayerEye.h"
#include "practice/journey/ScreenChecks.h"
#include "practice/worlds/Debts.h"
#include "ui/forms/UIForm.h"

namespace orvanta {
namespace {

using namespace std::chrono_literals;
using std::chrono::steady_clock;

constexpr float settlingSeconds = 0.7f; // By then a form has its data, and has opened.
// A countdown changes each second, and is no motion.
constexpr float stillSeconds = 0.8f;
// Some forms close by themselves, some move for ever, and a notice may cover them for a while.
constexpr float sketchSeconds = 2, longestNotice = 3, longestMotion = 6;
constexpr float glanceSeconds = 0.25f; // To look for what covers a form takes a while.
constexpr auto fadingTime = 400ms;     // Forms fade by our own clock.
constexpr float refillSeconds = 0.2f;  // The chat fills its list anew after a new size.
constexpr int32_t phoneWidth = 844, phoneHeight = 390, framesToSettle = 4;
constexpr size_t longestFinding = 300, mostFindings = 500;

// The game only warns of these.
constexpr std::pair<std::string_view, std::string_view> seriousWarnings[] = {
    {"Error, code: ", "the server has judged a command differently"}, {"object not created", "missing template"}};

constexpr std::string_view curtains[] = {"UIFormPreloader", "UIFormBlurScreen", "SquadWarResultEffect"};
constexpr std::string_view notices[] = {"UIFormMessages"};
constexpr std::string_view developersForms[] = {"UIFormDebugPanel", "UIFormBenchmarkResults"};

bool IsBelow(const SceneObject& form, std::span<const std::string_view> covers) {
    return std::ranges::any_of(covers, [&](std::string_view name) {
        const SceneObject* cover = ScreenChecks::Find(std::string(name));
        return cover && cover != &form && cover->ActiveInHierarchy() && PlayerEye::LookOf(*cover) != 0;
    });
}

// Whether other things show where the form is largest.
bool IsCovered(const SceneObject& form) {
    constexpr int32_t steps = 4;
    const std::optional<Rect> place = PlayerEye::PlaceOf(form);
    if (!place) return false;
    const Rect seen = PlayerEye::Common(*place, {0, 0, float(Screen::Width()), float(Screen::Height())});
    int32_t own = 0;
    for (int32_t i = 0; i < steps * steps; ++i) {
        const float across = (float(i % steps) + 0.5f) / steps, up = (float(i / steps) + 0.5f) / steps;
        const Vector2 pixel{seen.x + seen.width * across, seen.y + seen.height * up};
        own += ScreenChecks::IsWithin(PlayerEye::At(pixel, &form), &form);
    }
    return own < steps * steps / 2;
}

// A speaker stands before what a tour shows, and the portal's player has another language. Any other journey has the
// better picture.
std::string RankOf(const std::string& journey) {
    return (journey.ends_with("_tour") || journey == "portal" ? "~" : "") + journey;
}

// A form that still moved may not have all its buttons yet, so any picture of its end is better.
constexpr std::string_view sketchMark = "~~";

std::string RankOfTaker(const std::string& picture) {
    const std::optional<Bytes> rank = Files::Read(picture + ".by");
    return rank ? std::string(rank->begin(), rank->end()) : "";
}

// What the practice server tells journeys besides: the game logs its whole answers. None when `word` is not in this
// one.
Ref<List> ToldIn(std::string_view line, std::string_view name, std::string_view word) {
    if (!line.starts_with("WWW Response") || line.find(word) == line.npos) return nullptr;
    Value answer;
    const bool isRead = Json::TryRead(line.substr(line.find('\n') + 1), answer);
    const Value* told = isRead ? FindPath(answer.AsDictionary(), {"system", name}) : nullptr;
    return Ref(told ? told->AsList() : nullptr);
}

// Why it has refused a command. The game warns of the refusal after that.
std::string ReasonIn(std::string_view line) {
    const Ref<List> errors = ToldIn(line, "errors", "\"reason\":");
    const Dictionary* first = errors && errors->Count() > 0 ? (*errors)[0].AsDictionary() : nullptr;
    return first ? (*first)["reason"].ToText() : "";
}

bool Mentions(const std::string& finding, const std::vector<std::string>& list) {
    return std::ranges::any_of(list, [&](const std::string& words) { return finding.find(words) != finding.npos; });
}

} // namespace

JourneyWatch::JourneyWatch(std::string shotFolder, const std::string& journey)
    : _shotFolder(std::move(shotFolder))
    , _rank(RankOf(journey)) {
    LogManager::GetLoggerFactory().AddSink(*this);
    Lacks::Noticed.Add(this, &JourneyWatch::OnLack);
    UIForm::OnFormOpened.Add(this, &JourneyWatch::OnFormOpened);
}

JourneyWatch::~JourneyWatch() {
    UIForm::OnFormOpened.Remove(this, &JourneyWatch::OnFormOpened);
    Lacks::Noticed.Remove(this, &JourneyWatch::OnLack);
    LogManager::GetLoggerFactory().RemoveSink(*this);
}

void JourneyWatch::Write(const LogRecord& record) {
    if (std::string reason = ReasonIn(record.message); !reason.empty()) {
        const std::lock_guard lock(_lock);
        _verdict = ": " + reason;
    }
    if (const Ref<List> debts = ToldIn(record.message, "debts", "\"debts\":")) {
        for (const Value& place : *debts) Note("less than nothing on the server: " + place.ToText());
    }
    if (record.level < LogLevel::Warning) return;
    std::string text(record.message);
    if (record.error) text += " " + ErrorMessage(record.error);
    if (record.level >= LogLevel::Error) return Note("error: " + text);
    for (const auto& [words, meaning] : seriousWarnings) {
        if (text.find(words) != text.npos) Note(std::string(meaning) + ": " + text + TakeVerdict());
    }
}

std::string JourneyWatch::TakeVerdict() {
    const std::lock_guard lock(_lock);
    return std::exchange(_verdict, {});
}

void JourneyWatch::OnLack(std::string_view kind, std::string_view name) {
    Note("missing " + std::string(kind) + ": " + std::string(name));
}

void JourneyWatch::OnFormOpened(UIForm& form) {
    _opened.push_back({Handle<UIForm>(&form), Time::UnscaledNow()});
}

// Between two frames nobody is left in debt, however he got there.
void JourneyWatch::LookForDebts() {
    const LibModel* model = Holder::LibModel.Get();
    if (!model || !model->our_world) return;
    for (const std::string& place : Debts::In(*model->our_world)) Note("less than nothing: " + place);
}

void JourneyWatch::Step() {
    LookForDebts();
    for (Opened& opened : std::exchange(_opened, {})) {
        if (!opened.Form) continue;
        // A form may stay hidden until its map has loaded.
        const bool isHidden = !opened.Form->GetSceneObject().ActiveInHierarchy();
        if (isHidden) opened.Since = Time::UnscaledNow();
        if (isHidden ? !_shotFolder.empty() : Follow(opened)) _opened.push_back(std::move(opened));
    }
}

// Some panels wait beside the screen until there is something to show.
static bool IsOnScreen(const std::optional<Rect>& place) {
    if (!place) return false;
    const Rect seen = PlayerEye::Common(*place, {0, 0, float(Screen::Width()), float(Screen::Height())});
    return seen.width > 0 && seen.height > 0;
}

bool JourneyWatch::Follow(Opened& opened) {
    const SceneObject& object = opened.Form->GetSceneObject();
    const float now = Time::UnscaledNow();
    if (!opened.IsExamined && now - opened.Since >= settlingSeconds) {
        opened.IsExamined = true;
        if (opened.Form->OutOffScreen()) return false;
        for (std::string& flaw : ScreenChecks::FlawsOf(object)) Note(std::move(flaw));
        opened.Picture = PictureFor(*opened.Form);
    }
    if (_shotFolder.empty() || (opened.IsExamined && opened.Picture.empty())) return !opened.IsExamined;
    if (const size_t look = PlayerEye::LookOf(object); look != std::exchange(opened.Look, look)) {
        opened.MovedAt = now;
        opened.IsEmpty = !IsOnScreen(PlayerEye::PlaceOf(object));
    }
    if (now - opened.GlancedAt >= glanceSeconds) {
        opened.GlancedAt = now;
        opened.IsCovered = IsCovered(object);
    }
    const bool isOpen = !opened.IsEmpty && !opened.IsCovered && !IsBelow(object, curtains);
    const bool wasSeen = std::exchange(opened.IsSeen, isOpen);
    if (opened.IsSeen && !wasSeen) opened.SeenSince = now;
    if (!opened.IsExamined || !opened.IsSeen) return true;
    const float seen = now - opened.SeenSince;
    const bool isStill = std::min(seen, now - opened.MovedAt) >= stillSeconds;
    const bool isOver = seen >= longestMotion || (isStill && (seen >= longestNotice || !IsBelow(object, notices)));
    const bool isSketchDue = seen >= sketchSeconds && !opened.IsSketched;
    opened.IsSketched |= isSketchDue;
    if (isOver || isSketchDue) _unphotographed.push_back({opened.Form, opened.Picture, /*IsSketch=*/!isOver});
    return !isOver;
}

std::string JourneyWatch::PictureFor(const UIForm& form) const {
    if (_shotFolder.empty()) return "";
    const std::string name = Strings::Replace(form.GetSceneObject().Name(), "(Clone)", "");
    if (std::ranges::count(developersForms, name) > 0) return "";
    const std::string path = _shotFolder + "/" + name;
    return Files::Exists(path + ".png") && RankOfTaker(path) <= _rank ? "" : path;
}

bool JourneyWatch::AwaitsPictures() const {
    return !_shotFolder.empty() && Input::Touches().empty() && std::ranges::any_of(_opened, [](const Opened& opened) {
        return opened.Form && opened.Form->GetSceneObject().ActiveInHierarchy() &&
               (opened.IsSeen || !opened.IsExamined);
    });
}

// They are on the same screen. Another journey may take the same form at this moment.
void JourneyWatch::Photograph(std::span<const Posing> forms, std::string_view kind) const {
    const std::string first = forms[0].Picture + std::string(kind);
    SaveScreenShot(first);
    for (const Posing& posing : forms) {
        const std::string rank = (posing.IsSketch ? std::string(sketchMark) : "") + _rank;
        Files::Write(posing.Picture + ".by", {reinterpret_cast<const uint8_t*>(rank.data()), rank.size()});
    }
    std::error_code takenTwice;
    for (const Posing& posing : forms.subspan(1))
        std::filesystem::copy_file(first, posing.Picture + std::string(kind),
                                   std::filesystem::copy_options::overwrite_existing, takenTwice);
}

// The game's clock stands still meanwhile, but for what passTime adds, so the journey does not notice.
Task<> JourneyWatch::TakePictures(std::function<void(float)> passTime) {
    if (_unphotographed.empty() || !Input::Touches().empty()) co_return; // A new size would spoil a tap.
    std::vector<Posing> forms = std::exchange(_unphotographed, {});
    co_await Frame::Until([end = steady_clock::now() + fadingTime] { return steady_clock::now() > end; });
    const auto hasGone = [](const Posing& posing) {
        if (!posing.Form) return true;
        const SceneObject& object = posing.Form->GetSceneObject();
        return !object.ActiveInHierarchy() || IsBelow(object, curtains);
    };
    std::erase_if(forms, hasGone);
    std::erase_if(forms, [](const Posing& posing) {
        return posing.IsSketch && Files::Exists(posing.Picture + ".png") &&
               !RankOfTaker(posing.Picture).starts_with(sketchMark);
    });
    if (forms.empty()) co_return;
    Photograph(forms, ".png");
    const int32_t width = Screen::Width(), height = Screen::Height();
    Screen::SetResolution(phoneWidth, phoneHeight, Screen::FullScreen());
    co_await Frame::Skip(framesToSettle);
    passTime(refillSeconds);
    co_await Frame::Skip(framesToSettle);
    // Without both pictures, the form waits for its next opening.
    std::erase_if(forms, [&](const Posing& posing) {
        if (!hasGone(posing)) return false;
        if (!Files::Exists(posing.Picture + ".phone.png")) std::filesystem::remove(posing.Picture + ".png");
        return true;
    });
    if (!forms.empty()) Photograph(forms, ".phone.png");
    Screen::SetResolution(width, height, Screen::FullScreen());
    co_await Frame::Skip(framesToSettle);
}

void JourneyWatch::Note(std::string finding) {
    std::ranges::replace(finding, '\n', ' ');
    if (finding.size() > longestFinding) finding.resize(finding.rfind(' ', longestFinding));
    const std::lock_guard lock(_lock);
    if (_findings.size() < mostFindings && std::ranges::count(_findings, finding) == 0) _findings.push_back(finding);
}

std::vector<std::string> JourneyWatch::Findings(bool listed) const {
    const std::lock_guard lock(_lock);
    std::vector<std::string> found;
    for (const std::string& finding : _findings) {
        if (!Mentions(finding, _announced) && Mentions(finding, _onlyListed) == listed) found.push_back(finding);
    }
    return found;
}

} // namespace orvanta
