-- situation: outpost
-- The player leaves while his Command Centre grows, and it is finished when raiders come. He finds all of it settled, and
-- report, replay and losses tell one battle. The next raid comes to a base that changes before he hears of it, where one
-- extractor is boosted and another one grows, the last one on the night in which a hero's pad was finished.
-- cannot bear attacks: it compares the last one
-- cannot bear work: it needs free builders
leave_open("UIFormLastAttacks")
leave_open("UIFormOpenObjectEffect")
wait_for_map()

local function compare(minerals, hasNews)
    wait_for_object("UIFormLastAttacks")
    settled_picture("report")
    expect("the minerals in the report", number_in("UIFormLastAttacks/#LostMinerals/#Value"), tonumber(last_raid("minerals")))
    expect("whether the report names all minerals that are gone",
           tonumber(last_raid("minerals")) >= minerals - has("minerals"), true)
    tap("UIFormLastAttacks/#Ok")
    if hasNews then close_effects() end
    local report = last_raid("stars") .. " stars, " .. last_raid("damage_percent") .. "%"
    watch_replay(tonumber(last_raid("id")), 4)
    expect("the replay", battle_outcome():match("^%d+ stars, %d+%%"), report)
    tell(battle_outcome())
    go_home()
end

command("upgrade", object_of(40100))
wait_until_sent()
local left, minerals = now(), has("minerals")
stay_away(50000)
wait_for_checker()
local came = tonumber(last_raid("created_at"))
expect("whether it is dated within his absence", came > left + 1200 and came < now() - 1200, true)
expect("his shield", world("user", "other", "shield"), came + 14400)
compare(minerals, true) -- The new center brings new buildings.

local boosted, growing = object_of(30100), object_of(30300)
command("boost", boosted)
command("upgrade", growing)
local since = world("map", growing, "collected_at")
wait_until_sent()
be_attacked('{"units": 60}')
command("upgrade", object_of(10100))
wait_until_sent()
minerals = has("minerals")
restart()
wait_for_checker()
compare(minerals)
expect("whether the boost still counts for all that is left", world("map", boosted, "boost_from"),
       world("map", boosted, "collected_at"))
expect("since when the one that grows holds its minerals", world("map", growing, "collected_at"), since)

local pad = build(46101, -20, -20)
wait_until_sent()
tell_and_wait("/practice/parcel", "minerals 5")
stay_away(50000)
wait_for_object("UIFormLastAttacks")
restart() -- He has not closed the report, so it comes again.
-- He learns who has taken his goods before he is told of the letter.
wait_for_object("UIFormLastAttacks")
tap("UIFormLastAttacks/#Ok")
wait_for_object("UIFormMessages/#UINewItemNotification")
wait_for_checker()
expect("the attacks that he hears of", raids_counted(), 3)
expect("the hero of the new pad", world("heroes", pad, "code"), 9201)
