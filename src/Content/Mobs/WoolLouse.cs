namespace Varno.Content.Mobs;

/// <summary>walkball. A Yarn Louse of a coarser wool.</summary>
public class WoolLouse : YarnLouse;
