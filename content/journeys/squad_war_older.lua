-- situation: older_war
-- The older wars: one is fought, its commander ends it before its time, and asks for the next.
wait_for_map()
tap("UIFormSquadButton/SquadWarButton")
wait_for_object("UIFormSquadWarMain")
pass(3)
picture("older_war_map")
wait_for_checker()
command("squad_get_info", object_of(45200), { squad_id = 1 }) -- Now the attacks can be watched.
wait_until_sent()
tap("UIFormSquadWarMain/#WarInfoButton")
wait_for_object("UIFormSquadsWarInfo")
pass(3)
picture("older_war_report")
tap("UIFormSquadsWarInfo/#ReplayButton") -- All these attacks are the computer's.
wait_for_battle("running")
go_home()
wait_for_object("UIFormSquadsWarInfo/#Close")
settle()
tap("UIFormSquadsWarInfo/#EnemySquadInfoButton")
pass(1)
expect("the first enemy's place", text_of("UIFormSquadsWarInfo/#EnemySquadInfoScroll/#PositionCounter"), "1")
picture("older_war_enemy_squad")
tap("UIFormSquadsWarInfo/#Close")
pass(1)
tap("UIFormSquadWarMain/#InfoButton")
wait_for_object("UIFormSquadWarFAQ")
pass(2)
picture("older_war_help")
tap("UIFormSquadWarFAQ/#Close")
pass(1)
tap("UIFormSquadWarMain/#EnemySquadMembersButton")
wait_frames(150) -- The camera glides there.
picture("older_war_enemies")

command("squad_stop_war_ahead_of_schedule", object_of(45200), { squad_id = 1 })
wait_until("the map tells of its end", function()
    return text_of("UIFormSquadWarMain/#PreparationTimeLabel") == "Results"
end, 20)
tap("UIFormSquadWarMain/#ReturnHomeButton")
wait_for_object("UIFormSquadButton/SquadWarButton")

-- Between two wars he may choose to sit out the next one, and thinks better of it.
tap("UIFormSquadButton/SquadButton")
wait_for_object("UIFormSquadControl/#ChatScrollList")
settle()
for _, choice in ipairs({ "Sit out", "Take part" }) do
    local entry = "UIFormSquadControl/#Menu/=" .. choice
    try_for(entry, "his own row", function()
        local row = place_of("UIFormSquadControl/#SquadMembersScrollList/=Commander")
        tap_spot(row.x, row.y)
    end)
    settle()
    tap(entry)
    agree()
end
tap("UIFormSquadControl/#Close")
settle()

-- The first search is given up, and the second one finds an enemy.
local function ask_for_war()
    tap("UIFormSquadButton/SquadWarButton")
    wait_for_object("UIFormSquadWarResult/#StartWarButton")
    settled_picture("older_war_result")
    tap("UIFormSquadWarResult/#StartWarButton")
    wait_until("five are chosen", function()
        return text_of("UIFormSelectWarMembers/#CurrentSelectedCounterText"):find("5") ~= nil
    end, 20)
    settled_picture("older_war_choice")
    tap("UIFormSelectWarMembers/#StartWarButton")
    wait_for_object("UIFormSearchOpponent/#CancelButton")
    wait_until("the fighters are listed", function() return text_of("UIFormSearchOpponent/#NameText") ~= "" end)
    settled_picture("older_war_search")
end
pass(61 - now() % 60) -- Enemies are found every minute.
ask_for_war()
tap("UIFormSearchOpponent/#CancelButton")
wait_for_object("UIFormMessageBox")
settle()
tap("UIFormMessageBox/=Yes")
wait_until_sent()
wait_until("the search is over", function() return text_of("UIFormSearchOpponent/#CancelButton") == "" end)
pass(2)
ask_for_war()
pass(70)
command("squad_get_info", object_of(45200), { squad_id = 1 }) -- The server's clock follows commands.
wait_for_object("UIFormSquadWarMain")
settled_picture("older_war_next")
tap_spot(98, 320) -- His own base
settle()
tap("UIFormSelectedObject/=Edit base")
rearrange_war_base()
wait_until_sent()
