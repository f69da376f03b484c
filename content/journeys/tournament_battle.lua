-- situation: tournament
wait_for_map()
settle()
local function distance() -- of the event's button below the roulette's
    wait_for_object("UIFormMicroPassButton/#Button")
    return math.floor(place_of("UIFormRouletteButtons/#Roulette").y - place_of("UIFormMicroPassButton/#Button").y)
end
local before_the_battle = distance()

-- Once the tournament runs, a battle's stars bring medals to the player and to his squad.
scan()
deploy_army(-22)
finish_battle()
wait_for_checker()
go_home()
wait_until("the player has medals", function() return tonumber(text_of("tournamentMedalsCounter")) > 0 end, 10)
expect_soon("where the event's button stands", distance, before_the_battle)

-- The log of his attacks tells how many it was.
tap("BattleLog")
tap("UIFormScanAndHistory/=Attacks")
wait_until("the medals of the battle", function() return text_of("UIFormScanAndHistory/#TournamentScore"):sub(1, 1) == "+" end, 20)
picture("tournament_log")

-- The next tournament shows how this one has ended.
local function ranking()
    tap("UIFormRanksButton/#Button")
    wait_until("the squads", function() return text_of("TournamentSheet/List/#Name") ~= "" end, 20)
    settle()
    local rows = texts_of("TournamentSheet/List")
    tap("UIFormTop/#Close")
    settle()
    return rows
end
be_away(49 * 3600) -- The ranking shows who has risen within an hour.
wait_for_map()
local ended = ranking()
be_away(3600)
wait_for_map()
expect("the ranking of the last season", ranking(), ended)
