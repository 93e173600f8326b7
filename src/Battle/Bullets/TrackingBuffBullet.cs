namespace Varno.Battle;

/// <summary>Follows only those who bear the condition that its tracking row names. Its shooter's game chooses, and the others follow that choice.</summary>
public class TrackingBuffBullet : BasicBullet
{
    private const int Heroes = 1, Foes = 2, Rivals = 3;

    private SyncBullet _sync = null!;

    private int Mark => GetTrackingData?.n_CONDITION ?? 0;
    private bool IsMine => Shooter is { IsLocalPlayer: true };

    protected override void OnCreated()
    {
        base.OnCreated();
        _sync = SceneObject.GetOrAdd<SyncBullet>();
    }

    protected override void OnStart()
    {
        base.OnStart();
        // By the shot's numbers all players know it.
        if (Shooter is { } hero) _sync.sNetSerialID = $"{hero.sNetSerialID}SGB{nRecordID}.{nNetID}";
    }

    protected override void Follow()
    {
        if (Target is { } target && (!Exists(target) || target.BuffManager?.CheckHasEffectByCONDITIONID(Mark, 0) != true)) Choose(null);
        base.Follow();
    }

    protected override void FindTarget(int preference)
    {
        if (StageUpdate.gbIsNetGame && !IsMine || Finder is not { } finder) return;
        VarnoLayerManager layers = VarnoLayerManager.Instance;
        IAimTarget? foe = (TargetMask & 1 << layers.EnemyLayer) != 0 ? finder.GetClosestTarget(Foes, Mark) : null;
        IAimTarget? hero = (TargetMask & 1 << layers.PlayerLayer) != 0 ? finder.GetClosestTarget(Heroes, Mark) : null;
        if ((foe ?? hero ?? finder.GetClosestTarget(Rivals, Mark)) is { } found) Choose(found);
    }

    private void Choose(IAimTarget? target)
    {
        Target = target;
        if (StageUpdate.gbIsNetGame && IsMine) _sync.SendSyncEvent(0, (target as StageObjBase)?.sNetSerialID ?? "");
    }

    public override void SyncBulletStatus(string smsg)
    {
        if (!IsMine) Target = smsg.Length > 0 ? StageUpdate.GetSOBByNetSerialID(smsg) : null;
    }
}
