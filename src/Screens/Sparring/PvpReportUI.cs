using Varno.Game.Rooms;

namespace Varno.Screens.Sparring;

/// <summary>News of the battle, line by line. It goes a moment after the last one.</summary>
public sealed class PvpReportUI : VarnoUIBase, IBattleReport
{
    private const float Stay = 2;
    /// <summary>Between ten players somebody falls all the time; more lines would not fit there.</summary>
    private const int Most = 4;
    /// <summary>So much higher they stand on the head of a window, where nothing waits for a press.</summary>
    private const float Higher = 800;

    [Bound] private Text text = null!;

    private readonly List<string> _lines = [];
    private int _closing;
    private Vector2 _usual;

    protected override void OnCreated()
    {
        base.OnCreated();
        _usual = text.SceneObject.Rect!.AnchoredPosition;
    }

    protected override void OnFrame() => text.SceneObject.Rect!.AnchoredPosition = UIManager.Instance.HasWindow ? _usual + new Vector2(0, Higher) : _usual;

    public void SetMsg(string killer, string killed, string key)
    {
        Tweens.Cancel(_closing);
        string line = Texts.GetStr(key, killer, killed);
        // Whoever drops out just before the start is told of once more when all come in.
        if (_lines.Count == 0 || _lines[^1] != line) _lines.Add(line);
        text.Value = string.Join('\n', _lines.TakeLast(Most));
        _closing = Tweens.Call(this, Stay, OnClickCloseBtn).Id;
    }
}
