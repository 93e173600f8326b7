namespace Varno.Content.Mobs;

/// <summary>EM115. A Mitten Boxer from the other bank, in wool.</summary>
public class WoolMittenBoxer : MittenBoxer;
