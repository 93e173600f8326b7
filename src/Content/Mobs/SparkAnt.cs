namespace Varno.Content.Mobs;

/// <summary>A later ant that goes off as soon as a hero is near.</summary>
public class SparkAnt : SilkAnt
{
    public SparkAnt() => (Fuse, Breaks) = (1.5f, false);
}
