namespace Varno.Battle;

/// <summary>Hangs names and health over fighters.</summary>
public static partial class StageResManager
{
    private const string InfoBar = "ObjInfoBar";
    private const float OverHat = 0.15f, OverHead = 0.5f;
    private enum BarColor { Red, Green, Blue, Orange }

    public static void LoadInfoBar() => PoolManager.Instance.CreatePoolBase<ObjInfoBar>("prefab/objinfobar", InfoBar, 10, StageLoads.Await());

    /// <summary>A bar above whatever is tallest of a figure, above its body, its hat and what it has on its back, or where its model wants it.</summary>
    /// <param name="pilot">Whoever sits on it: the bar makes room for his hat, too.</param>
    public static ObjInfoBar? CreateInfoBar(Transform follow, BoxCollider2D? box, bool bCalcHeight, VarnoCharacter? pilot = null)
    {
        if (PoolManager.Instance.GetPoolObj<ObjInfoBar>(InfoBar) is not { } bar) return null;
        Transform? place = follow.FindDeep("InfoBar");
        float height = place is not null ? 0 : box is null || bCalcHeight ? HeightOf(follow) + OverHead
            : MathF.Max(HeightOf(box) + OverHead, Worn(follow) + OverHat);
        if (pilot is not null) height += MathF.Max(0, Worn(pilot.Transform) + OverHat - HeightOf(pilot.Controller.Collider2D) - OverHead);
        bar.Transform.SetParent(place ?? follow, keepWorld: false);
        bar.InitBuff(new(0, height, 0));
        return bar;
    }

    private static float HeightOf(BoxCollider2D box) => box.Size.Y * MathF.Abs(box.Transform.WorldScale.Y);

    /// <summary>How high head and back reach when he just stands there. His arms may be up at any time.</summary>
    private static float Worn(Transform figure)
    {
        float top = TopOf(figure.FindDeep("Head"));
        Transform? back = figure.FindDeep("Bip Spine");
        for (int i = 0; i < (back?.ChildCount ?? 0); i++)
            if (!back!.Child(i).SceneObject.Name.Contains("Arm", StringComparison.Ordinal)) top = MathF.Max(top, TopOf(back.Child(i)));
        return top;

        static float TopOf(Transform? part) => part?.SceneObject.GetAllBelow<SkinnedRenderer>().Select(static r => r.Top).DefaultIfEmpty().Max() ?? 0;
    }

    /// <summary>How far a figure reaches above its feet. Whoever comes back out of a pool is still off, and as he fell: he is as tall as the first time.</summary>
    private static float HeightOf(Transform figure)
    {
        EnemyControllerBase? foe = figure.SceneObject.Get<EnemyControllerBase>();
        if (foe?.FirstTop is { } known) return known;
        float top = 0;
        foreach (Renderer r in figure.SceneObject.GetAllBelow<Renderer>())
            if (r is not (TrailRenderer or ParticleRenderer)) top = Math.Max(top, r.Bounds.Max.Y - figure.Position.Y);
        if (foe is not null) foe.FirstTop = top;
        return top;
    }

    public static void CreateHpBarToPlayer(VarnoCharacter player)
    {
        if (player.UsingVehicle || CreateInfoBar(player.Transform, player.Controller.Collider2D, false) is not { } bar) return;
        player.HurtActions += bar.HurtCB;
        player.selfBuffManager.UpdateBuffBar += bar.UpdateBuffCB;
        player.objInfoBar = bar;
        bar.SetPlayBar(player.MaxHp, player.Hp, player.sPlayerName, player.SetPBP.tPlayerStatus?.nLV ?? 1, ColorOf(player));
        bar.UpdateBuffCB(player.selfBuffManager);
        if (player.Arrival.HidesBar && player.IsLocalPlayer && player.CurMainStatus == MainStatus.TELEPORT_IN) bar.Appear(false);
    }

    /// <summary>Rivals have another colour than friends, whichever side is the player's.</summary>
    internal static int ColorOf(VarnoCharacter player) =>
        (int)(player.SceneObject.Layer == VarnoLayerManager.Instance.PvpPlayerLayer ? BarColor.Orange : player.IsLocalPlayer ? BarColor.Green : BarColor.Blue);

    public static void RemoveInfoBar(ObjInfoBar bar) => PoolManager.Instance.BackToPool(bar, InfoBar);
}
