-- situation: settled
-- What he does a second time brings as much as the first time: a boost, a shield, the videos of a day, a camp.
-- cannot bear attacks: they loot his mines, and bring shields
-- cannot bear hurry: it measures what a boost brings
-- cannot bear levels: it counts his experience
-- cannot bear work: a mine is not to be upgraded
wait_for_base()
local function user(object, key) return world("user", object, key) end

-- The boost ends 600 seconds after he has collected. What it has earned by then outlasts the next one.
local mine = object_of(30300)
local function collect()
    local before = has("minerals")
    command("collect", mine)
    return has("minerals") - before
end
local function mined(boosts_again)
    command("boost", mine)
    pass(3000)
    collect()
    pass(700)
    if boosts_again then command("boost", mine) end
    return collect()
end
local once = mined(false)
expect("whether a second boost leaves him as much", math.abs(mined(true) - once) < once / 10, true)

local function cut_shield() -- as the beginning of an attack does
    local till = user("other", "shield")
    command("reset_shield")
    return till - user("other", "shield")
end
command("buy_shield", 0, { item_code = 1111511 })
local first = cut_shield()
cut_shield()
command("buy_shield", 0, { item_code = 1111512 })
expect("what the first attack takes from the second shield", cut_shield(), first)

for _ = 1, 3 do command("get_video_reward") end

local held = asteroid(500001)
local function beat_pirates()
    local experience = user("stats", "exp")
    command("scan", held, { mission = 6901, asteroid_id = held })
    wait_for_battle("ready")
    deploy_army(-20)
    finish_battle()
    go_home()
    return user("stats", "exp") - experience
end
local experience = beat_pirates()
expect("whether a camp brings experience", experience > 0, true)
be_away(3 * 86400 + 60) -- They have come back.
wait_for_map()
settle()
expect("videos that he has watched on the new day", user("ads", "watched_today"), 0)
expect("the experience of the second time", beat_pirates(), experience)
