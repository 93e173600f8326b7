namespace Varno.Content.Mobs;

/// <summary>A later ant: new thread, old plan.</summary>
public class SilkAnt : BobbinAnt;
