-- situation: invaded
-- An invasion's window explains itself once more. The arrow waits for his tap, whatever happens at home.
local tour = "invasion_campaign_tutorial"
local function keep(name, value) command("save_val_to_model", 0, { obj = tour, name = name, val = value }) end
wait_for_home()
for name, value in pairs({ state = 1, ["1"] = 2, ["2"] = 1 }) do keep(name, value) end
fly_to_invasion()
wait_for_object("UIFormDialogs/#message") -- He comes back to an arrow, and hears first what it is about.
go_on_with_story()
wait_for_object("UIFormCursorMarker/#Arrow")
keep("2", 0)
tap("UIFormInvasionCampaignEvent/#Tour")
pass(2)
rest(1)
picture("talk")
local function expect_patient_arrow(place)
    wait_for_object("UIFormCursorMarker/#Arrow")
    picture(place)
    command("boost", object_of(place == "help" and 30100 or 30300), {})
    rest(1)
    expect("whether the arrow still points at the " .. place, sees("UIFormCursorMarker/#Arrow"), true)
end
local function step(number) return world("client_values", tour, tostring(number)) end
for _ = 1, 150 do
    if step(5) == 2 and world("client_values", tour, "state") == 2 then break end
    if step(2) == 1 then
        expect_patient_arrow("losses")
        tap_at(300, 130) -- far from the arrow, which goes on all the same
    elseif step(4) == 1 then
        expect_patient_arrow("help")
        local framed = place_of("UIFormInvasionCampaignEventTutorial/#Member")
        tap_at(framed.x, framed.y)
    elseif story_waits() then
        go_on_with_story()
    end
    pass(0.5)
    rest(0.5)
end
expect("the last step", step(5), 2)
