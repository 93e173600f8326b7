namespace Varno.Content.Mobs;

/// <summary>A Mitten Boxer from the other bank, in wool.</summary>
public class WoolMittenBoxer : MittenBoxer;
