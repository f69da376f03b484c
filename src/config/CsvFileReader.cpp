/*
 * Splits comma-separated text into fields, one line for each ReadRow call. The constructor first
 * consumes an encoding mark, which would otherwise stick to the first field and hide its opening
 * quotation mark. ReadQuoted reads fields that open with one and keeps their commas; other fields
 * end at the next comma.
 */
#include "config/CsvFileReader.h"

#include "engine/base/text/Strings.h"

namespace orvanta {

CsvFileReader::CsvFileReader(std::unique_ptr<std::istream> stream) : _stream(std::move(stream)) {
    // Spreadsheets begin with a mark of the encoding.
    for (int byte : {0xEF, 0xBB, 0xBF}) {
        if (_stream->peek() != byte) break;
        _stream->get();
    }
}

CsvFileReader::CsvFileReader(const std::string& filename) : CsvFileReader(std::make_unique<std::ifstream>(filename)) {}

static std::string ReadQuoted(const std::string& line, size_t& place) {
    std::string field;
    for (++place; place < line.size(); ++place) {
        // Two quotation marks stand for one.
        if (line[place] == '"' && (++place >= line.size() || line[place] != '"')) break;
        field += line[place];
    }
    return field;
}

bool CsvFileReader::ReadRow(CsvRow& row) {
    if (!std::getline(*_stream, row.LineText)) row.LineText.clear();
    if (!row.LineText.empty() && row.LineText.back() == '\r') row.LineText.pop_back();
    const std::string& line = row.LineText;
    if (line.empty()) return false;
    // An empty line has returned by now, so the old fields survive it although LineText is already
    // cleared.
    row.clear();
    for (size_t place = 0; place < line.size(); ++place) {
        const bool quoted = line[place] == '"';
        if (quoted) row.push_back(ReadQuoted(line, place));
        // Text behind a closing quotation mark is skipped up to the comma, so "q" dropped,2 gives
        // q and 2.
        const size_t comma = std::min(line.find(',', place), line.size());
        if (!quoted) row.push_back(line.substr(place, comma - place));
        place = comma;
    }
    return true;
}

} // namespace orvanta
