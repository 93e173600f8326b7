namespace Varno.Content.Mobs;

/// <summary>BS000. The Head Carter, who is a Carter with a list.</summary>
public class HeadCarter : Carter;
