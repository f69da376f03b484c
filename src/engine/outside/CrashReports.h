// Reports of failures, for any thread. Records travel as JSON text, because counted objects belong to the main thread.
#pragma once

#include "engine/base/Bytes.h"

namespace orvanta {

enum class ReportLevel : int32_t { Debug, Info, Warning, Error, Fatal };
using ReportTexts = std::map<std::string, std::string>;

struct CrashReport {
    ReportLevel Level = ReportLevel::Error;
    std::string Message;
    ReportTexts Contexts; // name to JSON text
    ReportTexts Tags;
};

struct CrashReportOptions {
    std::string Address, Environment; // "production", "development"
    bool Debounce = true;             // one report for a message that repeats
    ReportLevel DiagnosticLevel = ReportLevel::Error;
    float TracesSampleRate = 0;
    std::function<void(CrashReport& report)> BeforeSend; // may add to Contexts; what it raises is swallowed
};

struct ReportCrumb {
    std::string Message, Type;
    ReportLevel Level = ReportLevel::Info;
    ReportTexts Data;
};

class CrashScope { // what every report carries
public:
    void SetContext(std::string_view name, std::string recordAsJson); // replaces the one of that name
    void SetTag(std::string_view name, std::string_view value);
    void AddBreadcrumb(ReportCrumb crumb); // the last 100 are kept
    void AddAttachment(Bytes content, std::string_view fileName);
    void ClearAttachments();

    const ReportTexts& Contexts() const { return _contexts; }
    const ReportTexts& Tags() const { return _tags; }
    const std::deque<ReportCrumb>& Breadcrumbs() const { return _crumbs; }
    const std::vector<std::pair<std::string, Bytes>>& Attachments() const { return _attachments; }

private:
    ReportTexts _contexts, _tags;
    std::deque<ReportCrumb> _crumbs;
    std::vector<std::pair<std::string, Bytes>> _attachments;
};

class CrashReports {
public:
    virtual ~CrashReports() = default;
    virtual void Start(CrashReportOptions options) = 0;
    virtual void ConfigureScope(const std::function<void(CrashScope& scope)>& change) = 0;
    virtual void ReportException(std::exception_ptr error) = 0;
    virtual void ReportMessage(std::string_view message, ReportLevel level) = 0;
};

} // namespace orvanta
