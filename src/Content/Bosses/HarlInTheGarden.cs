namespace Varno.Content.Bosses;

/// <summary>Harl as a garden well: smaller.</summary>
public sealed class HarlInTheGarden : Harl;
