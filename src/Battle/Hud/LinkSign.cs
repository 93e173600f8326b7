using System.Globalization;

namespace Varno.Battle;

/// <summary>How long news take to the others: green, yellow or red, or that the battle waits for them. It shows only in company.</summary>
public sealed class LinkSign : Component
{
    private const int Fast = 100, Middle = 250, Waits = -2, MostDots = 6;
    /// <summary>Dots that come in a second.</summary>
    private const float Pace = 6;

    [Bound] private readonly Text delay = null!;

    private int _shown = -1;

    protected override void OnFrame()
    {
        CBSocketClient link = CBSocketClient.Instance;
        if (LockStep.IsWaiting)
        {
            int dots = 1 + (int)(GameTime.RealNow * Pace) % MostDots;
            if (_shown == Waits - dots) return;
            _shown = Waits - dots;
            delay.Value = LocalizationManager.Instance.GetStr("BATTLE_WAITING") + new string('.', dots);
            delay.Color = Theme.Color("gold");
            return;
        }
        int now = !StageUpdate.gbIsNetGame || !StageUpdate.gbStageReady ? 0 : link.IsAnswering ? link.PackageAverageTime : int.MaxValue;
        if (now == _shown) return;
        _shown = now;
        delay.Value = now switch { 0 => "", int.MaxValue => LocalizationManager.Instance.GetStr("BATTLE_NO_LINE"), _ => now.ToString(CultureInfo.InvariantCulture) + " ms" };
        delay.Color = Theme.Color(now <= Fast ? "mint" : now <= Middle ? "gold" : "ember");
    }
}
