using System.Globalization;

namespace Varno.Battle;

/// <summary>How long news take to the others: green, yellow or red. It shows only in company.</summary>
public sealed class LinkSign : Component
{
    private const int Fast = 100, Middle = 250;

    [Bound] private readonly Text delay = null!;

    private int _shown = -1;

    protected override void OnFrame()
    {
        CBSocketClient link = CBSocketClient.Instance;
        int now = !StageUpdate.gbIsNetGame || !StageUpdate.gbStageReady ? 0 : link.Connected() ? link.PackageAverageTime : int.MaxValue;
        if (now == _shown) return;
        _shown = now;
        delay.Value = now switch { 0 => "", int.MaxValue => LocalizationManager.Instance.GetStr("BATTLE_NO_LINE"), _ => now.ToString(CultureInfo.InvariantCulture) + " ms" };
        delay.Color = Theme.Color(now <= Fast ? "mint" : now <= Middle ? "gold" : "ember");
    }
}
