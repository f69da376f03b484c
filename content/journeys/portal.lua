-- situation: outpost
-- in the web portal
-- The page around the game signs the player in, in his language, shows him an advert between screens, and hears whether
-- he is playing.
while not enter_portal("nemo", "YandexGames") do coroutine.yield() end
local function wait_for_page(words)
    wait_until("\"" .. words .. "\" at the page", function() return asked_of_page():find(words, 1, true) ~= nil end, 20)
end
wait_for_map()
expect("the player", player(), "portal_nemo")
expect("his language", language(), "ru")
local function wait_until_told(active)
    wait_until("the page's knowledge", function() return asked_of_page():match('.*"active":(%a+)') == active end, 20)
end
wait_until_told("true")
set_frame_rate(3)
wait_frames(200) -- A minute lies between two adverts.
set_frame_rate(30)
tap("UIFormSettingsButton/Button")
wait_for_object("UIFormSettings")
go_back()
wait_for_page("AdsShowInterstitial")
command("collect", object_of(30300))
leave()
wait_until_told("false")
come_back()
wait_until_told("true")
close_page()
wait_until_sent()
