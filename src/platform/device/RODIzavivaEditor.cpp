/*
 * Stands in for a platform while the game runs in the editor. Ids are generated, the language
 * comes from the engine, and mail and review requests only leave a debug line.
 */
#include "platform/device/RODIzavivaEditor.h"

#include "core/log/zoLog.h"
#include "core/values/CoreStringUtils.h"
#include "engine/base/Guid.h"
#include "engine/base/text/Format.h"
#include "engine/scene/Application.h"

namespace orvanta {

std::string RODIzavivaEditor::GetOdin() {
    // This gives 40 letters.
    return Core::StringUtils::GenerateRandomString(39);
}

std::string RODIzavivaEditor::AndroidAdvertisingId() {
    // Each call makes a new Guid, so a caller that needs a stable id has to keep the first one.
    return Guid::Create().ToText();
}

std::string RODIzavivaEditor::SystemLanguage() {
    return Application::SystemLanguage();
}

void RODIzavivaEditor::ComposeEmail(std::string_view to, std::string_view subject, std::string_view body,
                                    std::string_view attachment, std::string_view activityTitle) {
    // Of the attachment only the size is logged, while the other texts are written in full.
    zoLog::Debug(this, Format("Composing email. To {0}. Subject: {1}. Body: {2}. Attachment size: {3}. Activity title: "
                              "{4}",
                              to, subject, body, attachment.size(), activityTitle));
}

void RODIzavivaEditor::OpenReview() {
    zoLog::Debug(this, "Would opening review dialog on supported platforms...");
}

} // namespace orvanta
