namespace Varno.Battle;

/// <summary>A shot that flies.</summary>
public partial class BasicBullet : BulletBase, IManagedLateUpdateBehavior
{
    public float FreeDISTANCE;

    public override IEnumerator<Wait?> OnStartMove()
    {
        Later.Call();
        yield break;
    }

    public override void Hit(Collider2D col) => Later.Call();
    public void LateUpdateFunc() => Later.Call();
}
