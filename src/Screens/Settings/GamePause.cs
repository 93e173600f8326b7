namespace Varno.Screens.Settings;

/// <summary>Says that the game rests.</summary>
public sealed class GamePause : VarnoUIBase;
