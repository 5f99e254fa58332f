# Shared by the scripts that let many play without drawing, side by side. Builds the tests that do so.

. "$(dirname "${BASH_SOURCE[0]}")/prepare.sh"

require_sdk
cd "$root"
dotnet build tests/Game.Tests --configuration Release --verbosity quiet </dev/null || fail "The build failed."

players=()
failed=0

# play LOG TESTS OPTION...: in a process of its own, since each has one whirlix at a time
play() {
  dotnet run --no-build --configuration Release --project tests/Game.Tests -- \
    -noColor -class "*$2" "${@:3}" -showLiveOutput </dev/null >"$run_folder/$1.log" 2>&1 &
  players+=($!)
}

# Waits for all who play.
finish() {
  local player
  for player in "${players[@]}"; do wait "$player" || failed=1; done
}

# tell LOG PATTERN: what the tests told of the runs, or how they failed. A failed test repeats its output.
tell() {
  grep -ohE "$2" "$run_folder/$1.log" | sort -u | grep . || tail -n 20 "$run_folder/$1.log"
}
