namespace Varno.Battle;

/// <summary>A blade.</summary>
public partial class MeleeBullet : CollideBullet
{
    public void UpdateWeaponData(SKILL_TABLE row, string owner) => Later.Call();
    public void Active(SlashType type, int pTargetMask, int slot) => Later.Call();
}
