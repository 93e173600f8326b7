namespace Varno.Engine;

/// <summary>A set of layers, one bit for each. Templates name them, as in "Block SemiBlock"; to everybody else it is a whole number.</summary>
public readonly record struct LayerMask(int Bits)
{
    public static implicit operator int(LayerMask mask) => mask.Bits;
    public static implicit operator LayerMask(int bits) => new(bits);

    /// <summary>Reads the names of layers, or the number that stands for them. False when there is no layer of one of the names.</summary>
    public static bool TryParse(string text, IFormatProvider? provider, out LayerMask mask)
    {
        if (int.TryParse(text, provider, out int bits))
        {
            mask = bits;
            return true;
        }
        string[] names = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        mask = Layers.Mask(names);
        return names.Length > 0 && Array.TrueForAll(names, n => Layers.Number(n) >= 0);
    }
}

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
