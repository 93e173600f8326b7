namespace Varno.Content.Bosses;

/// <summary>Dorn rehearses: the same three pieces, again and again.</summary>
public sealed class DornRehearsal : Dorn;
