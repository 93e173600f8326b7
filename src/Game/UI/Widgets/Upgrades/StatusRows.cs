namespace Varno.Game;

/// <summary>What a thing is worth, and what it would be worth after a change. Values that it hasn't got take no row; its power stands last.</summary>
public sealed class StatusRows : Component
{
    [Bound] private PanelUpgradeInfoHelper[] values = [];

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
        while (row < values.Length) values[row++].SceneObject.IsOn = false;

        void Row(string key, int before, int after)
        {
            bool isPower = key == "GUIDE_POWER";
            if (before == 0 && after == 0 || !isPower && row >= values.Length - 1) return;
            values[row].SceneObject.IsOn = true;
            string name = Texts.GetStr(key);
            if (before == after) values[row].Setup(name, before);
            else values[row].Setup(name, before, after);
            row++;
        }
    }
}
