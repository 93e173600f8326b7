using System.Globalization;

namespace Varno.Battle;

/// <summary>Two teams pull at one bar: what one wins, the other loses. Whoever has all of it has won the battle. The host tells the others how it stands, and each of them believes no more of it than he has seen.</summary>
public sealed class FlagBar : Component, ICatchesUp
{
    private const int Usual = 500;
    private const float Every = 1;

    [Bound] private readonly SceneObject flagPanel = null!;
    [Bound] private readonly Image leftBar = null!, rightBar = null!;
    [Bound] private readonly Text leftValue = null!, rightValue = null!;

    private readonly int[] _points = new int[2];
    private int _even = Usual;
    /// <summary>By how much the rivals can be ahead, after all that this player has seen.</summary>
    private int _most;
    private float _since;

    private static int Own => VarnoBattleServerManager.Instance.GetMainPlayerTeam();

    /// <summary>Both teams begin in the middle.</summary>
    public void Begin(int even)
    {
        _even = Math.Max(1, even);
        if (flagPanel.IsOn) return;
        flagPanel.IsOn = true;
        (_points[0], _points[1]) = (_even, _even);
        Show();
    }

    /// <summary>Teams count from 1; a flag that nobody holds tells 0.</summary>
    public void Gain(int team, int points)
    {
        if (team is not (1 or 2)) return;
        _most += team == Own ? -2 * points : 2 * points;
        if (!StageUpdate.bIsHost) return;
        _points[team - 1] += points;
        _points[2 - team] -= points;
        Show();
        Tell();
        Judge(isOver: false);
    }

    /// <summary>The host's word. The last one may come when the time is over.</summary>
    public void Take(int first, int second, int even)
    {
        if (!flagPanel.IsOn) Begin(even);
        int lead = Math.Max(Own == 1 ? first - second : second - first, -_most);
        (_points[Own - 1], _points[2 - Own]) = (_even + lead / 2, _even - lead / 2);
        Show();
        Judge(StageUpdate.Running?.IsEnd == true);
    }

    public void Pass(StateText state)
    {
        bool isOn = state.Pass(flagPanel.IsOn);
        (_even, _points[0], _points[1]) = (Math.Max(1, state.Pass(_even)), state.Pass(_points[0]), state.Pass(_points[1]));
        if (!state.IsTold || !isOn) return;
        flagPanel.IsOn = true;
        _most = _points[2 - Own] - _points[Own - 1];
        Show();
    }

    /// <summary>Whoever has pulled all of it has won; once the time is over, whoever has pulled more.</summary>
    internal void Judge(bool isOver)
    {
        int lead = _points[Own - 1] - _points[2 - Own];
        if (isOver || Math.Abs(lead) >= 2 * _even) StageUpdate.Running?.Outcome.Decide(lead switch { 0 => Outcome.Drawn, > 0 => Outcome.Won, _ => Outcome.Lost });
    }

    private void Show()
    {
        (leftBar.Color, rightBar.Color) = Own == 1 ? (Theme.Color("porcelain"), Theme.Color("ember")) : (Theme.Color("ember"), Theme.Color("porcelain"));
        leftBar.SceneObject.Rect!.AnchorMax = new(Math.Clamp(_points[0] / (2f * _even), 0, 1), 1);
        int[] ahead = [.. _points.Select(points => Math.Max(0, points - _even))];
        (leftValue.Value, rightValue.Value) = (ahead[0].ToString(CultureInfo.InvariantCulture), ahead[1].ToString(CultureInfo.InvariantCulture));
        StageRun.Current.FlagPoints = ahead;
    }

    protected override void OnFrame()
    {
        if (VarnoGameManager.Instance.IsGamePause || (_since += GameTime.Delta) < Every) return;
        _since = 0;
        Tell();
    }

    private void Tell()
    {
        if (flagPanel.IsOn) StageUpdate.Tell(StageWord.Flags, string.Create(CultureInfo.InvariantCulture, $"{_points[0]},{_points[1]},{_even}"));
    }
}
