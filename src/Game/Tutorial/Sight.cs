namespace Varno.Game.Tutorial;

/// <summary>Marks what one wants to look at: in a lesson Tiri's word covers it no more than something that could be read.</summary>
public sealed class Sight : Component;
