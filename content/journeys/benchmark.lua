-- situation: settled
-- The benchmark of the debug menu plays its recorded battles, and the base then shows what it has measured.
announce("final_results") -- The last row, of the whole run, is called so.
wait_for_base()
use_debug_row("/BENCHMARK/Start benchmark")
settle(5)
set_frame_rate(5)
wait_until("the results", function() return sees("UIFormBenchmarkResults/#ReplayName") end, 900)
set_frame_rate(30)
expect("the first battle", text_of("UIFormBenchmarkResults/#ReplayName") ~= "", true)
settled_picture("benchmark_results")
tap("UIFormBenchmarkResults/#Objects")
settled_picture("benchmark_objects")
tap("UIFormBenchmarkResults/#Close")
