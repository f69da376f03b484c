#pragma once

namespace orvanta {

class ComicsLoader {}; // loads comics

} // namespace orvanta
