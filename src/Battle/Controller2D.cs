namespace Varno.Battle;

/// <summary>Moves a fighter's box through the stage.</summary>
public partial class Controller2D : Component;
