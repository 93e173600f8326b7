namespace Varno.Screens.Guide;

/// <summary>How a strength compares with the one that the level asks for: its mark, and what Tiri thinks of it.</summary>
/// <param name="From">The least part of the wanted strength that earns it.</param>
/// <param name="Mood">Tiri's motion.</param>
/// <param name="Cue">Her whistle.</param>
public sealed record GuideGrade(string Name, double From, int Mood, int Cue)
{
    private const int Idle = 0, Talk = 1, Cheer = 2, Worry = 3, Nod = 4;

    // The best grade is for those who are above what is wanted: to be just there is the next one.
    private static readonly GuideGrade Best = new("SS", 1, Cheer, 18);
    private static readonly GuideGrade[] Others =
        [new("S", 0.85, Talk, 19), new("A", 0.7, Nod, 20), new("B", 0.5, Idle, 21), new("C", double.NegativeInfinity, Worry, 22)];

    /// <summary>What she says to it: a key.</summary>
    public string Words => "BPGUIDE_RANK_" + Name;

    /// <summary>Nothing where nothing is wanted is no strength.</summary>
    public static GuideGrade Of(int power, int wanted)
    {
        double ratio = power == 0 ? 0 : (double)power / wanted;
        return ratio > Best.From ? Best : Array.Find(Others, g => ratio >= g.From)!;
    }

    /// <summary>How full the bar is, from 0 to 1.</summary>
    public static float Part(int power, int wanted) => power <= 0 ? 0 : wanted <= power ? 1 : (float)power / wanted;

    public void Show(Image mark)
    {
        string sprite = "UI_BattleEnd_rank_" + Name;
        AssetsBundleManager.Instance.GetAssetAndAsyncLoad<Sprite>(AssetBundleScriptableObject.Instance.m_texture_ui_common, sprite, found =>
        {
            if (EngineObject.Exists(mark)) (mark.Sprite, mark.Color) = (found, Color.White);
        });
    }
}
