namespace Varno.Engine;

/// <summary>The 32 layers by name. Stage files store the numbers, so they never change.</summary>
public static class Layers
{
    private static readonly string[] Names =
    [
        "Default", "TransparentFX", "Ignore", "Water", "UI", "UI3D", "RenderTexture", "RenderPlayer",
        "RenderEnemy", "Block", "SemiBlock", "BlockPlayer", "BlockEnemy", "NoWallKick", "Player", "Enemy",
        "PvpPlayer", "Bullet", "BulletEnemy", "Obstacle", "Vehicle", "AutoAimSystem", "RenderSPEnemy", "Background",
        "Foreground", "FxCamera", "EventPoint", "Item", "Npc", "Pet", "Preview", "Debug",
    ];

    /// <summary>-1 when there is no layer of that name.</summary>
    public static int Number(string name) => Array.IndexOf(Names, name);

    /// <summary>The name of a layer.</summary>
    public static string Name(int number) => (uint)number < 32 ? Names[number] : "";

    /// <summary>One bit for each layer named; unknown names add none.</summary>
    public static int Mask(params ReadOnlySpan<string> names)
    {
        int mask = 0;
        foreach (string name in names)
            if (Number(name) is >= 0 and int n) mask |= 1 << n;
        return mask;
    }

    /// <summary>Puts a whole tree on one layer.</summary>
    public static void SetAll(SceneObject top, int layer)
    {
        top.Layer = layer;
        for (int i = 0; i < top.Transform.ChildCount; i++) SetAll(top.Transform.Child(i).SceneObject, layer);
    }
}
