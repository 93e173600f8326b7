namespace Varno.Engine;

/// <summary>Sounds for cues that nobody made: a word in the name tells what they sound like, the rest of the name their pitch.</summary>
internal static class StandIns
{
    // The first line with one of its words in the name of the sheet or the cue wins.
    private static readonly (string Words, string Sound)[] Kinds =
    [
        ("voice navi story", "v=.5 | pipe f=700>1100 a=.02 t=.12 n=3 every=.13 up=.9 wob=9,.5"),
        ("bgm", "v=.3 room=.3 | reed f=A3 a=1 trem=.5,.5 low=700 | tone f=E4 a=1 v=.5 trem=.3,.6"),
        ("_stop", "v=.4 | tone f=330>140 t=.2 | wind low=900>200 t=.2 v=.3"),
        ("charge", "v=.4 | reed f=220>440 t=.6 trem=11,.5 | bowl f=880 v=.3 trem=11,.6"),
        ("explo dead die bomb", "v=.9 | wind low=2500>150 t=.6 drive=3 | tone f=120>40 t=.5"),
        ("shot gun tama fire missile", "v=.5 sway=.04 | reed f=900>250 t=.12 | wind high=1500 t=.05 v=.5"),
        ("slash sword cut swing", "v=.5 sway=.04 | wind low=5000>900 q=2 a=.02 t=.16"),
        ("jump", "v=.4 | reed f=260>620 t=.14"),
        ("dash jet rush", "v=.5 | wind low=600>3500 q=2 a=.03 t=.25"),
        ("hit ht_ guard chakuchi step foot land", "v=.5 sway=.05 | clay f=330>240 t=.1 | wind low=3000 t=.04"),
        ("teleport", "v=.5 room=.2 | bowl f=500 n=6 every=.05 up=1.2 t=.3"),
    ];

    private const string Loop = "v=.35 | reed f=150 low=900 trem=8,.3 | wind low=700 v=.4";
    private const string Other = "v=.5 | bowl f=600 t=.25 | clay f=300 t=.08";

    public static Cue Make(CueSheet sheet, string name)
    {
        string all = $"{sheet.Name} {name}".ToLowerInvariant();
        uint number = (uint)NameHash.Number(name);
        // Music is better replaced by other music.
        bool music = all.Contains("bgm");
        if (music && sheet.Cues.Where(c => c.Score.Loops).ToArray() is { Length: > 0 } tunes) return new(0, name, tunes[number % tunes.Length].Score);
        bool loop = music || SheetText.IsLoop(name);
        string sound = Kinds.FirstOrDefault(k => k.Words.Split(' ').Any(all.Contains)).Sound ?? (loop ? Loop : Other);
        var text = new SheetText(Log.Error);
        text.Read("stand-ins", $"1 {(loop ? "x_lp" : "x")} pitch={0.75f + number % 12 * 0.05f} {sound}");
        return new(0, name, text.Cues[0].Score);
    }
}
