namespace Varno.Battle;

/// <summary>A blade.</summary>
public partial class MeleeBullet : CollideBullet
{
    public void Active(SlashType type, int pTargetMask, int slot) => Later.Call();
}
