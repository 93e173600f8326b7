namespace Varno.Content.Bosses;

/// <summary>BS055. Harl as a garden well: smaller.</summary>
public sealed class HarlInTheGarden : Harl;
