-- The asteroid map.

function asteroid(code)
    for id = 1, new_id() do
        if world("map", id, "code") == code then return id end
    end
    expect("an asteroid with the code", nil, code)
end

function wait_for_space()
    wait_for_object("UIFormCampaignAsteroidsButtons/#HomeButton")
    pass(3)
    rest(0.5) -- Forms fade by our own clock.
end

function fly_out()
    wait_for_object("UIFormBattleButton/#Button")
    tap("UIFormBattleButton/#Button")
    wait_for_space()
end

function fly_home()
    tap("UIFormCampaignAsteroidsButtons/#HomeButton")
    wait_for_object("UIFormBattleButton/#Button")
end

-- Only the selected asteroid shows its buttons.
function press_on_asteroid(id, button)
    tap_object(id)
    pass(1)
    tap(button or "OptionalButton")
end

-- It gives the asteroid of the invasion that runs, whose window it opens.
function fly_to_invasion()
    wait_for_home()
    wait_for_map()
    fly_out()
    local boss = asteroid(500201)
    if world("map", boss, "state") == 10 then
        look_at_cell(-10, -2)
    else
        boss = asteroid(500202)
        look_at_cell(7, -6)
    end
    press_on_asteroid(boss)
    wait_for_object("UIFormInvasionCampaignEvent/#Tour", 10)
    pass(3)
    rest(0.5)
    return boss
end
