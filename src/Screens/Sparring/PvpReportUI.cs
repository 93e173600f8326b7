using Varno.Game.Rooms;
using Varno.Game.Stages;

namespace Varno.Screens.Sparring;

/// <summary>News of the battle, line by line. It goes a moment after the last one.</summary>
public sealed class PvpReportUI : VarnoUIBase, IBattleReport
{
    private const float Stay = 2;
    /// <summary>Where a duel has its news, a stage's script has its hints: there they stand below them.</summary>
    private const float BelowHints = -280;

    [Bound] private Text text = null!;

    private int _closing;

    protected override void OnStarted()
    {
        if (!StageRun.Current.IsPvp) text.SceneObject.Rect!.AnchoredPosition = new(0, BelowHints);
    }

    public void SetMsg(string killer, string killed, string key)
    {
        Tweens.Cancel(_closing);
        text.Value += (text.Value.Length > 0 ? "\n" : "") + Texts.GetStr(key, killer, killed);
        _closing = Tweens.Call(this, Stay, OnClickCloseBtn).Id;
    }
}
