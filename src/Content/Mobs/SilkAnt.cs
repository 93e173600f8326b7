namespace Varno.Content.Mobs;

/// <summary>EM190. A later ant: new thread, old plan.</summary>
public class SilkAnt : BobbinAnt;
