#pragma once

namespace orvanta {

class ToolBase;
struct CardItem;

// The tool's child tells of a card that came out of a pack or a box. A message tells what the player lacks for that.
void ShowCardInfo(ToolBase& tool, const CardItem& card);
void ShowCardInfo(ToolBase& tool, int32_t cardClassId);

} // namespace orvanta
