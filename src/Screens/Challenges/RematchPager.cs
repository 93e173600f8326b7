namespace Varno.Screens.Challenges;

/// <summary>Turns the pages of the bosses who want another try.</summary>
public sealed class RematchPager : Component
{
    public const int Places = 8;

    [Bound] private Text textPhase = null!;
    [Bound] private Button arrowObjLast = null!, arrowObjNext = null!;

    /// <summary>All bosses, in the order of their table.</summary>
    public List<STAGE_TABLE> Stages => field ??= Tables.GetListStageByType(StageType.BossChallenge);
    /// <summary>Whether the page may be left now, and what follows when it was.</summary>
    public Func<bool> CanTurn { get; set; } = () => true;
    public Action<int>? Turned { get; set; }
    /// <summary>From 0.</summary>
    public int Page { get; private set; }

    private int Last => Math.Max(0, (Stages.Count - 1) / Places);

    /// <summary>A page that is no longer there gives way to the first.</summary>
    public void Show(int page)
    {
        Page = page >= 0 && page <= Last ? page : 0;
        textPhase.Value = Texts.GetStr("REMATCH_PHASE", Page + 1);
        arrowObjLast.Show(Page > 0);
        arrowObjNext.Show(Page < Last);
        Turned?.Invoke(Page);
    }

    /// <summary>The boss at a place of this page, if there is one.</summary>
    public STAGE_TABLE? At(int place) => Stages.ElementAtOrDefault(Page * Places + place);

    public void OnClickPage(int add)
    {
        if (Page + add < 0 || Page + add > Last || !CanTurn()) return;
        VarnoUIBase.PlayUISE(SystemSE.TURN);
        Show(Page + add);
    }
}
