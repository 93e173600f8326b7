namespace Varno.Game;

/// <summary>A hero or a weapon of somebody's season team.</summary>
public sealed class RecordInfoCell : Component
{
    [Bound] private CommonIconBase icon = null!;

    public void SetupCharacter(int id, int star, int skin) => icon.SetupSeasonIcon(id, star, skin, 0, false);

    /// <param name="place">0 for the first weapon.</param>
    public void SetupWeapon(int id, int star, int skin, int place)
    {
        icon.Setup(0, AssetBundleScriptableObject.Instance.m_iconWeapon, Data.WEAPON_TABLE_DICT[id].s_ICON);
        icon.SetupSeasonIcon(id, star, skin, place, true);
    }
}
