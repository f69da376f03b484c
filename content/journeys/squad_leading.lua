-- situation: veteran
-- A commander raises a mate step by step and back, writes to him and to all, rejects a pilot, who does not ask again,
-- and changes the squad's settings. Then he hands the squad over, leaves it, and marks another one as a favourite.
-- cannot bear chat: its lines close the menu
local window = "UIFormSquadControl/#"
local function choose(button, entry, row)
    local place = window .. "Menu/=" .. entry
    try_for(place, "\"" .. button .. "\"", function() tap(window .. button, row) end)
    settle()
    tap(place)
    settle()
end
local function write(text)
    wait_for_object("UIFormMessageInputYesNo")
    settle()
    tap("UIFormMessageInputYesNo/#Input")
    type_text(text)
    tap("UIFormMessageInputYesNo/#ApplyButton")
    wait_until_closed("UIFormMessageInputYesNo")
end
local mate = "SquadMembersScrollList/#MenuButton"

wait_for_map()
tap("UIFormSquadButton/SquadButton")
wait_for_object(window .. "ChatScrollList")
settle()
for _, step in ipairs({ "Promote to sergeant", "Promote to major", "Promote to general", "Demote to major",
                        "Demote to sergeant", "Demote to recruit" }) do
    choose(mate, step)
    agree()
end
choose(mate, "Private message")
write("You fly well, so go on")
choose("SquadMenu", "Message from the commander")
write("We meet at the next war")

-- A pilot whom he has rejected does not come again.
tap(window .. "UnitsRequestSmallButton")
wait_for_object("UIFormMessageInputYesNo/#ApplyButton")
settle()
tap("UIFormMessageInputYesNo/#ApplyButton")
wait_for_object(window .. "RejectAllButton", 30)
settle()
scroll_to(window .. "RejectAllButton")
tap(window .. "RejectAllButton")
agree()
pass(60)
settle()
expect("whether somebody waits again", sees(window .. "RejectAllButton"), false)

choose("SquadMenu", "Settings")
wait_for_object("UIFormSquadInfo/#SaveChangesButton")
settle()
tap("UIFormSquadInfo/#SaveChangesButton")
agree()
wait_until_closed("UIFormSquadInfo")

choose(mate, "Kick")
agree()
local function others() return count_of(window .. "SquadMembersScrollList", "MenuButton") end
wait_until("another pilot takes his place", function() return others() == 4 end, 30)
settle()
for _, step in ipairs({ "Promote to sergeant", "Promote to major", "Promote to general", "Make commander" }) do
    choose(mate, step)
    agree()
end
settled_picture("handed_over")
choose("SquadMenu", "Leave")
agree()
wait_until("he has no squad", function() return squad_name() == "" end, 10)

tap("UIFormSquadButton/SquadButton")
tap("UIFormSearchJoinCreateSquad/=View squad")
for _, heart in ipairs({ "AddSquadToFavouriteBtn", "RemoveSquadFromFavouriteBtn" }) do
    tap("UIFormSquadInfo/#" .. heart)
    settle()
end
wait_until_sent()
