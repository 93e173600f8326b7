namespace Varno.Content.Mobs;

/// <summary>A Yarn Louse of a coarser wool.</summary>
public class WoolLouse : YarnLouse;
