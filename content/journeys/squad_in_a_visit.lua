-- situation: camp
-- What a member of a squad asks for from another player's base is not asked of that base's squad building: he has no
-- object with its number.
local function press(name)
    tap(name)
    settle()
end

wait_for_map()
command("visit", 0, { visit_name = "Thorne" })
wait_for_object("ViewProfileBtn")
settle()
press("ViewProfileBtn")
press("UIFormUserProfile/#Players") -- The list asks for his squad.
wait_for_object("TopPlayersSheet/#Container")
wait_until_sent()
press("UIFormTop/#Close")
press("UIFormUserProfile/#Close")
press("UIFormVisit/#ReturnHomeButton")
wait_for_home()
