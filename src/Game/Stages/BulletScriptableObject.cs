namespace Varno.Game.Stages;

/// <summary>The layers that shots and their targets are on.</summary>
public class BulletScriptableObject
{
    private static BulletScriptableObject? _instance;

    static BulletScriptableObject() => Statics.OnReset(() => _instance = null);

    public static BulletScriptableObject Instance => _instance ??= AppFiles.LoadBuiltIn<BulletScriptableObject>("BulletScriptableObject") ?? new();

    public int BulletLayerMaskEnemy { get; set; } = Layers.Mask("Enemy");
    public int BulletLayerMaskPlayer { get; set; } = Layers.Mask("Player");
    public int BulletLayerMaskBullet { get; set; } = Layers.Mask("Bullet");
    public int BulletLayerMaskObstacle { get; set; } = Layers.Mask("Block");
    public int BulletLayerMaskPvpPlayer { get; set; } = Layers.Mask("PvpPlayer");
}
