namespace Varno.Content.Mobs;

/// <summary>EM164. Follows along floors, walls and ceilings.</summary>
public class PuttyGecko : Crawler;
