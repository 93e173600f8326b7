namespace Varno.Game;

/// <summary>What a thing is worth, and what it would be worth after a change. Values that it hasn't got take no row; its power stands last. Many rows are lower, so that all have room.</summary>
public sealed class StatusRows : Component
{
    private const float Tall = 64, Gap = 8;

    [Bound] private PanelUpgradeInfoHelper[] values = [];

    /// <summary>The first three in one line, for something that adds them. What adds nothing yet says so with all three.</summary>
    public static string InWords(WeaponStatus more) => string.Join("  ·  ", new[] { ("STATUS_ATTACK", more.nATK), ("STATUS_HEALTH", more.nHP), ("STATUS_DEFENCE", more.nDEF) }
        .Where(value => value.Item2 != 0 || more is { nATK: 0, nHP: 0, nDEF: 0 }).Select(value => $"{Texts.GetStr(value.Item1)} +{value.Item2.Grouped()}"));

    public void Show(WeaponStatus now, WeaponStatus? then = null)
    {
        then ??= now;
        int row = 0;
        Row("STATUS_ATTACK", now.nATK, then.nATK);
        Row("STATUS_HEALTH", now.nHP, then.nHP);
        Row("STATUS_DEFENCE", now.nDEF, then.nDEF);
        Row("STATUS_AIM", now.nHIT, then.nHIT);
        Row("STATUS_CRITICAL", now.nZOR, then.nZOR);
        Row("STATUS_LUCK", now.nLuck, then.nLuck);
        Row("GUIDE_POWER", now.nBattlePower, then.nBattlePower);
        float height = Math.Min(Tall, (SceneObject.Rect!.Rect.Height + Gap) / Math.Max(1, row) - Gap);
        for (int i = 0; i < values.Length; i++)
        {
            var place = (RectTransform)values[i].Transform.Parent!;
            place.SceneObject.IsOn = i < row;
            place.SizeDelta = place.SizeDelta with { Y = height };
        }

        void Row(string key, int before, int after)
        {
            bool isPower = key == "GUIDE_POWER";
            if (before == 0 && after == 0 || !isPower && row >= values.Length - 1) return;
            string name = Texts.GetStr(key);
            if (before == after) values[row].Setup(name, before);
            else values[row].Setup(name, before, after);
            row++;
        }
    }
}
