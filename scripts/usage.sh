# Read by the scripts, before they change their folder. The comment at a script's head is its usage: --help prints it, and
# an option that it doesn't name is refused.
usage=$(sed -n '2,/^set /s/^# //p' "$0")
for word in "$@"; do
    case $word in
    --help | -h) echo "$usage" && exit ;;
    -*) grep -qwF -e "$word" <<<"$usage" || { echo "There is no option $word. See $0 --help." >&2 && exit 2; } ;;
    esac
done
