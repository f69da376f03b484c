#pragma once

namespace orvanta {

std::string OnOneLine(std::string_view text); // line breaks become spaces, and tabs go

} // namespace orvanta
