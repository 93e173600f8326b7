using Varno.Game.Rooms;

namespace Varno.Screens.Sparring;

/// <summary>News of the battle, line by line. It goes a moment after the last one.</summary>
public sealed class PvpReportUI : VarnoUIBase, IBattleReport
{
    private const float Stay = 2;

    [Bound] private Text text = null!;

    private int _closing;

    public void SetMsg(string killer, string killed, string key)
    {
        Tweens.Cancel(_closing);
        text.Value += (text.Value.Length > 0 ? "\n" : "") + Texts.GetStr(key, killer, killed);
        _closing = Tweens.Call(this, Stay, OnClickCloseBtn).Id;
    }
}
