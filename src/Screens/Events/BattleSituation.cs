namespace Varno.Screens.Events;

/// <summary>Who has just fought: two of the latest fights are in view, and the next ones pass by.</summary>
public sealed class BattleSituation : Component
{
    /// <summary>In seconds.</summary>
    private const float Pause = 3, Slide = 0.8f;
    private const int InView = 2, Kept = 10;

    /// <summary>From one fight to the next.</summary>
    [TemplateField] public float Distance = 500;
    /// <summary>The two in view, and the one that comes next.</summary>
    [Bound] private FightNews[] TimeInfo = [];
    [Bound] private RectTransform strip = null!;

    private readonly List<NetRBOnTimeRecord> _fights = [];
    private Vector2 _rest;

    protected override void OnCreated() => _rest = strip.AnchoredPosition;

    public void Show(List<NetRBOnTimeRecord> fights)
    {
        _fights.Clear();
        _fights.AddRange(fights);
        SceneObject.IsOn = _fights.Count > 0;
        Fill();
        CancelCalls(nameof(PassBy));
        if (_fights.Count > InView) CallLater(nameof(PassBy), Pause, Pause);
    }

    private void Fill()
    {
        for (int i = 0; i < TimeInfo.Length; i++) TimeInfo[i].Show(_fights.ElementAtOrDefault(i));
    }

    /// <summary>What has passed comes again at the end. Of a long list only the last ones go on.</summary>
    public void PassBy() => Tweens.Value(this, 0f, 1f, Slide, part => strip.AnchoredPosition = _rest - new Vector2(part * Distance, 0)).With(Ease.CubicOut).OnComplete(() =>
    {
        if (_fights.Count <= Kept) _fights.Add(_fights[0]);
        _fights.RemoveAt(0);
        strip.AnchoredPosition = _rest;
        Fill();
    });

    protected override void OnDisabled()
    {
        Tweens.CancelOwner(this);
        strip.AnchoredPosition = _rest;
    }
}

/// <summary>One fight: who, how much, and when.</summary>
public sealed class FightNews : Component
{
    [Bound] private PlayerIconBase imgbg = null!;
    [Bound] private Text textName = null!, textScore = null!, AttackTime = null!;

    internal void Show(NetRBOnTimeRecord? fight)
    {
        SceneObject.IsOn = fight is not null;
        if (fight is null) return;
        (textName.Value, textScore.Value) = (Player.NameOf(fight.NickName), fight.Score.Grouped());
        AttackTime.Value = DateTimeHelper.FromEpochLocalTime(fight.BattleTime).ToTimeString();
        imgbg.Setup(fight.PortraitID);
    }
}
