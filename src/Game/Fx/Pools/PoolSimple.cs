namespace Varno.Game;

/// <summary>The smallest pooled object: wanders off along x and comes back by itself.</summary>
public sealed class PoolSimple : PoolBaseObject
{
    private const string ItemName = "simpleobject";
    private const float Reach = 9.99f, Seconds = 5;

    public override void BackToPool() => PoolManager.Instance.BackToPool(this, ItemName);

    public void DosomeThing()
    {
        Transform.Position = Vector3.Zero;
        Transform.Rotation = Quaternion.Identity;
        Tweens.Value(SceneObject, 0, LooseRandom.Range(-Reach, Reach), Seconds, x => Transform.Position = new(x, 0, 0)).OnComplete(BackToPool);
    }
}
