namespace Varno.Battle;

/// <summary>What a stage's script says to the player, and how far the hero has come on his way.</summary>
public sealed class StageHints : Component
{
    private const float FadeTime = 2;
    /// <summary>From the picture's upper edge, or from its lower one: there lie only bricks, between the stick and the buttons.</summary>
    private const float High = 196, Low = 148, LowAside = -100;
    /// <summary>To the right of how strong friends are.</summary>
    private const float BesideFriends = 40;

    [Bound] private readonly Text lasting = null!, timed = null!;
    [Bound] private readonly CanvasGroup timedLine = null!;
    [Bound] private readonly SceneObject across = null!, upward = null!;
    [Bound] private readonly Image acrossBar = null!;
    [Bound] private readonly RectTransform marker = null!;

    private Way? _across, _upward;
    private float _left, _fade;

    /// <summary>From a start to a goal. Walking back loses nothing.</summary>
    private sealed class Way(float from, float to)
    {
        public float Best { get; private set; }
        public bool IsBack => to < from;
        public void Reach(float place) => Best = Math.Max(Best, from == to ? 1 : Math.Clamp((place - from) / (to - from), 0, 1));
    }

    private static string Say(string key, int first, int second) => key.Length == 0 ? "" : LocalizationManager.Instance.GetStr(key, first, second);

    public void ShowLasting(string key, int first, int second) => lasting.Value = Say(key, first, second);

    /// <summary>Fades during its last two seconds; a new line takes the place of the old one. Whatever tells of something above the hero stands below him.</summary>
    public void ShowTimed(string key, int first, int second, float seconds, bool isLow)
    {
        RectTransform place = timedLine.SceneObject.Rect!;
        place.AnchorMin = place.AnchorMax = place.Pivot = new(0.5f, isLow ? 0 : 1);
        place.AnchoredPosition = isLow ? new(LowAside, Low) : new(StageUpdate.gbGeneratePvePlayer ? BesideFriends : 0, -High);
        timed.Value = Say(key, first, second);
        _left = key.Length == 0 ? 0 : seconds > 0 ? seconds : FadeTime;
        (_fade, timedLine.Alpha) = (Math.Min(_left, FadeTime), 1);
        timedLine.SceneObject.IsOn = _left > 0;
    }

    public void ShowAcross(float from, float to)
    {
        (_across, across.IsOn) = (new(from, to), true);
        (acrossBar.FillAmount, acrossBar.From) = (0, _across.IsBack ? FillFrom.Right : FillFrom.Left);
    }

    public void ShowUpward(float from, float to) => (_upward, upward.IsOn) = (new(from, to), true);

    protected override void OnFrame()
    {
        if (_left > 0 && !VarnoGameManager.Instance.IsGamePause)
        {
            // While Tiri shows something else, the line waits, unless it was about to go.
            bool waits = BattleInfoUI.Instance is { ShowsArt: true };
            if (!waits) _left -= GameTime.Delta;
            else if (_left < _fade) _left = 0;
            timedLine.Alpha = Math.Clamp(_left / _fade, 0, 1);
            timedLine.SceneObject.IsOn = _left > 0 && !waits;
        }
        if (_across is null && _upward is null || StageUpdate.GetMainPlayerVC() is not { } hero) return;
        if (_across is { } way)
        {
            way.Reach(hero.Transform.Position.X);
            acrossBar.FillAmount = way.Best;
        }
        if (_upward is not { } climb) return;
        climb.Reach(hero.Transform.Position.Y);
        float height = climb.IsBack ? 1 - climb.Best : climb.Best;
        (marker.AnchorMin, marker.AnchorMax) = (new(0.5f, height), new(0.5f, height));
    }
}
