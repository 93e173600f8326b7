namespace Varno.Battle;

/// <summary>One shot that waits for the end of the frame, when it is known where the hero aims.</summary>
public struct BulletDetails
{
    public SKILL_TABLE bulletData;
    public WeaponStatus? refWS;
    /// <summary>Where it starts; else at <see cref="ShootPosition"/>.</summary>
    public Transform? ShootTransform;
    public Vector3 ShootPosition;
    /// <summary>Where it flies, whatever the hero aims at.</summary>
    public Vector3? ShotDir;
    /// <summary>The tick's record, and the shot's number in it: together they name the shot for everybody.</summary>
    public int nRecordID, nBulletRecordID;
    public int nBulletLV, nDirect;
    public bool ManualShoot;
    /// <summary>A companion of the hero fires it.</summary>
    public bool IsPet;
    public IAimTarget? tAutoAimTarget;
    public CallbackObj? hitCallBack;
}
