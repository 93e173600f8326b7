namespace Varno.Content.Mobs;

/// <summary>Follows along floors, walls and ceilings.</summary>
public class PuttyGecko : Crawler;
