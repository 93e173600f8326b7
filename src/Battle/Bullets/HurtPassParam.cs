namespace Varno.Battle;

/// <summary>A hit as its target hears of it. Each bullet fills its own one again and again.</summary>
public sealed class HurtPassParam
{
    public int dmg, nSubPartID, LVMax = 1;
    /// <summary>What another player has worked out already: its health knows of it, its shell and parts don't.</summary>
    public int Told;
    /// <summary>What a shell or a part has to bear.</summary>
    public int Weight => dmg + Told;
    public string owner = "";
    public WeaponType wpnType = WeaponType.Buster;
    /// <summary>A shell has taken it, and won't take many more: it wasn't for nothing.</summary>
    public bool IsBorne;
    /// <summary>A burst, which comes from all sides.</summary>
    public bool IsBurst;
    /// <summary>From the bullet to where the number appears.</summary>
    public Vector2 vBulletDis;
    /// <summary>Where the bullet flew.</summary>
    public Vector3 S_Direction;
    public BulletBase.BulletFlag BulletFlg;
    /// <summary>Fire or poison takes it: nobody strikes.</summary>
    public bool IsAilment;

    public bool IsBreak => Has(BulletBase.BulletFlag.Break);
    public bool IsPlayer => Has(BulletBase.BulletFlag.IsPlayer);

    public void SetIsPlayer(bool bSet) => BulletFlg = bSet ? BulletFlg | BulletBase.BulletFlag.IsPlayer : BulletFlg & ~BulletBase.BulletFlag.IsPlayer;

    private bool Has(BulletBase.BulletFlag flag) => (BulletFlg & flag) != 0;
}
