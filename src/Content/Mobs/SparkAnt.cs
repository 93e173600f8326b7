namespace Varno.Content.Mobs;

/// <summary>A later ant that goes off a moment after a hero has come near.</summary>
public class SparkAnt : SilkAnt
{
    public SparkAnt() => (Fuse, Fizzes, Breaks) = (1.5f, true, false);
}
