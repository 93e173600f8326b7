# Sourced by ./play and ./test: makes the machine ready, or says in one line what to do.
# On Debian and its relatives it installs what is missing; elsewhere it names it.

export DOTNET_CLI_TELEMETRY_OPTOUT=1 DOTNET_NOLOGO=1 MSBUILDDISABLENODEREUSE=1

# Without a graphics card, drawing takes and gives back much memory in every frame; keeping it at hand saves a third of the time, and taking it in large pages another eighth.
export MALLOC_TOP_PAD_=67108864 GLIBC_TUNABLES=glibc.malloc.hugetlb=1

stop() { echo "$1" >&2; exit 1; }

need_sdk() {
    command -v dotnet >/dev/null || stop "Please install the .NET 10 SDK first; it brings the command dotnet."
    dotnet --list-sdks 2>/dev/null | grep -q '^10\.' || stop "Please install the .NET 10 SDK; this machine only has $(dotnet --version 2>/dev/null || echo another one)."
}

# The libraries that the window, the fonts and the sound device need, and what stands in for a screen.
packages=(fonts-noto-core fonts-noto-cjk libgl1 libegl1 libgl1-mesa-dri libx11-6 libxrandr2 libxcursor1 libxi6 libxtst6 libfontconfig1 libasound2 xvfb)

need_packages() {
    command -v dpkg-query >/dev/null || {
        command -v Xvfb >/dev/null || echo "This is no Debian: if the game doesn't start, install OpenGL, X11, ALSA and the Noto fonts (with CJK)." >&2
        return 0
    }
    local missing=() p
    for p in "${packages[@]}"; do
        case $(dpkg-query -W -f='<${db:Status-Status}>' "$p" "${p}t64" 2>/dev/null) in *"<installed>"*) ;; *) missing+=("$p") ;; esac
    done
    [ ${#missing[@]} -eq 0 ] && return 0
    local root=()
    if [ "$(id -u)" -ne 0 ]; then
        sudo -n true 2>/dev/null || stop "Please run this once as root: apt-get install ${missing[*]}"
        root=(sudo -n)
    fi
    echo "Installing ${missing[*]}"
    "${root[@]}" apt-get update -qq >/dev/null 2>&1 || true
    "${root[@]}" env DEBIAN_FRONTEND=noninteractive apt-get install -y -qq --no-install-recommends "${missing[@]}" >/dev/null 2>/tmp/varno-apt.$$ \
        || stop "These packages could not be installed: ${missing[*]} ($(tail -n 1 /tmp/varno-apt.$$))"
    rm -f /tmp/varno-apt.$$
}

# One number for everything that a build reads. Nothing is built again while it stays the same.
fingerprint() {
    find "$@" \( -name bin -o -name obj \) -prune -o -type f -printf '%p %s %T@\n' 2>/dev/null | LC_ALL=C sort | sha1sum | cut -d' ' -f1
}

# A virtual screen on a free display number, for machines without one. It ends with the script.
virtual_screen() {
    local pipe
    pipe=$(mktemp)
    Xvfb -displayfd 3 -screen 0 "${1:-1920x1080}x24" -nolisten tcp 3>"$pipe" >/dev/null 2>&1 &
    screen_pid=$!
    trap 'kill $screen_pid 2>/dev/null' EXIT
    # On a busy machine that takes seconds.
    while [ ! -s "$pipe" ] && kill -0 $screen_pid 2>/dev/null; do sleep 0.05; done
    [ -s "$pipe" ] || stop "The virtual screen didn't start."
    export DISPLAY=":$(tr -d '\n' <"$pipe")" LP_NUM_THREADS=2 LIBGL_ALWAYS_SOFTWARE=1
    unset WAYLAND_DISPLAY
    rm -f "$pipe"
}
