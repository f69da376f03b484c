-- situation: settled
-- A video that is watched to the end brings deduvas; one that is skipped brings nothing.
wait_for_base()
local function spice() return world("user", "resources", "spice") end
open_ways_to_earn()
local function ask_for_video() -- The window of the tasks stays below the offer.
    wait_frames(60)
    tap("UIFormQuestControlManager/#SeeVideoButtons")
    wait_for_object("UIFormShowVideo")
    wait_frames(30)
end

ask_for_video()
picture("offer")
local before = spice()
tap("UIFormShowVideo/#YesButton")
wait_frames(10)
end_video(false)
wait_for_object("UIFormMessageBox")
expect("spice after a skipped video", spice(), before)
wait_frames(30)
picture("skipped")
tap("UIFormMessageBox/=OK")
wait_frames(30)
tap("UIFormShowVideo/#Close")
wait_until("the end of the offer", function() return not sees("UIFormShowVideo") end, 10)

ask_for_video()
tap("UIFormShowVideo/#YesButton")
wait_frames(10)
go_back() -- It would cost him the reward.
wait_frames(30)
end_video(true)
wait_until("the reward", function() return spice() > before end, 10)
expect("videos that he has watched", world("user", "ads", "watched_today"), 1)
wait_frames(60)
picture("rewarded")
wait_until_sent()
