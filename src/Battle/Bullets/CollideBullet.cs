namespace Varno.Battle;

/// <summary>An area that hits whoever is in it.</summary>
public partial class CollideBullet : BulletBase
{
    public bool IsActivate, bNeedBackPoolModelName, bNeedBackPoolColliderBullet;
    public Collider2D? HitTarget;
    public void Active(int pTargetMask) => Later.Call();
    public void Active(Transform pTransform, Quaternion rotation, int pTargetMask, bool follow, IAimTarget? pTarget = null) => Later.Call();
    public void SetDuration(long ms) => Later.Call();
    public void Reset_Duration_Time() => Later.Call();
    public void ForceClearList() => Later.Call();
    public void SetDirection(Vector3 direction) => Later.Call();
    public void Sleep() => Later.Call();
    public void WakeUp() => Later.Call();
    public Collider2D? GetHitCollider() => Later.Call<Collider2D?>();

    public override IEnumerator<Wait?> OnStartMove()
    {
        Later.Call();
        yield break;
    }

    public override void Hit(Collider2D col) => Later.Call();
}
