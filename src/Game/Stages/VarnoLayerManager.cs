namespace Varno.Game.Stages;

/// <summary>The layers that battles ask for, by number, and what each side's attacks hit.</summary>
public sealed class VarnoLayerManager : ManagedSingleton<VarnoLayerManager>
{
    public int PlayerLayer { get; set; }
    public int EnemyLayer { get; set; }
    public int PvpPlayerLayer { get; set; }
    public int BulletLayer { get; set; }
    public int FxLayer { get; set; }
    public int BlockLayer { get; set; }
    public int BlockEnemyLayer { get; set; }
    public int BlockPlayerLayer { get; set; }
    public int VehicleLayer { get; set; }
    public int RenderPlayer { get; set; }
    public int AISLayer { get; set; }
    public int WallKickMask { get; set; }
    public int PlayerUseMask { get; set; }
    public int EnemyUseMask { get; set; }
    public int PvpPlayerUseMask { get; set; }

    public override void Initialize()
    {
        BulletScriptableObject masks = BulletScriptableObject.Instance;
        PlayerLayer = LayermaskToLayer(masks.BulletLayerMaskPlayer);
        EnemyLayer = LayermaskToLayer(masks.BulletLayerMaskEnemy);
        PvpPlayerLayer = LayermaskToLayer(masks.BulletLayerMaskPvpPlayer);
        BulletLayer = LayermaskToLayer(masks.BulletLayerMaskBullet);
        FxLayer = Layers.Number("TransparentFX");
        BlockLayer = Layers.Number("Block");
        BlockEnemyLayer = Layers.Number("BlockEnemy");
        BlockPlayerLayer = Layers.Number("BlockPlayer");
        VehicleLayer = Layers.Number("Vehicle");
        RenderPlayer = Layers.Number("RenderPlayer");
        AISLayer = Layers.Number("AutoAimSystem");
        WallKickMask = Layers.Mask("BlockPlayer", "NoWallKick");
        PlayerUseMask = masks.BulletLayerMaskEnemy | masks.BulletLayerMaskPvpPlayer;
        EnemyUseMask = masks.BulletLayerMaskPlayer | masks.BulletLayerMaskPvpPlayer;
        PvpPlayerUseMask = masks.BulletLayerMaskPlayer | masks.BulletLayerMaskEnemy;
    }

    public override void Dispose() { }

    /// <summary>The highest layer of a mask; -1 when there is none.</summary>
    public static int LayermaskToLayer(int mask) => mask > 0 ? BitOperations.Log2((uint)mask) : -1;
}
