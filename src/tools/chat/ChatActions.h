#pragma once

#include "engine/base/tasks/Cancellation.h"
#include "engine/base/tasks/Task.h"

namespace orvanta {

class ChatMessage;
class RectTransform;
class ToolBase;
class UIChatFormBase;
class UIChatMessageWidget;
class UIGlobalChatForm;

// What the entries of a chat can do, whichever tool shows them. The bubble with explanations is the form's one.
class ChatActions {
public:
    static void Donate(ToolBase& tool, const Ref<ChatMessage>& message); // units, a fragment, or an event's resource
    static void PlayReplay(ToolBase& tool, const ChatMessage& message);
    static void WatchLive(std::string_view name, std::string_view uid); // nothing when he does not fight
    static void AskToMute(ToolBase& tool, std::string_view name, bool forGood, Callback<void()> yes);
    static void AskAboutApplicant(ToolBase& tool, std::string_view name, bool accept, Callback<void()> yes);
    static void Serve(ToolBase& tool, UIGlobalChatForm& form); // Its players can be visited, looked up and reported.

    void ShowDonationInfo(ToolBase& tool, UIChatFormBase& form, UIChatMessageWidget& row);
    void ShowText(ToolBase& tool, UIChatFormBase& form, std::string text, RectTransform* beside, bool fromAbove);
    void HideInfo() { _bubble.Cancel(); }

private:
    template <class Content, class Data>
    static Task<> Show(Handle<UIChatFormBase> form, Data data, Handle<RectTransform> beside, bool fromAbove,
                       float pivot, CancellationToken token);
    static bool HideIfShown(const UIChatFormBase& form);

    RunSlot _bubble;
};

} // namespace orvanta
