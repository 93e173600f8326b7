namespace Varno.Content.Mobs;

/// <summary>The Head Carter, who is a Carter with a list.</summary>
public class HeadCarter : Carter;
