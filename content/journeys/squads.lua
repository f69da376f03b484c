-- situation: veteran
-- A commander's squad: its chat, a promotion, its settings and levels, a request for units.
local function choose(button, entry) -- A mate's answer may close the menu.
    local place = "UIFormSquadControl/#Menu/=" .. entry
    try_for(place, "\"" .. button .. "\"", function() tap("UIFormSquadControl/#" .. button) end)
    pass(1)
    tap(place)
    pass(1)
end
local function agree()
    wait_for_object("UIFormMessageBox")
    pass(1)
    tap("UIFormMessageBox/=Yes")
    pass(2)
end

wait_for_map()
tap("UIFormSquadButton/SquadButton")
wait_for_object("UIFormSquadControl")
pass(2)
tap("UIFormSquadControl/#input")
pass(1)
type_text("Hello there, all of you who read this rather long line of the chat!")
tap("UIFormSquadControl/#ChatMessageSendButton")
pass(3)
choose("SquadMembersScrollList/#MenuButton", "Promote to sergeant")
agree()
choose("SquadMenu", "Settings")
wait_for_object("UIFormSquadInfo")
