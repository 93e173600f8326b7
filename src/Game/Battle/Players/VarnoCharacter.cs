namespace Varno.Game;

/// <summary>The one class of player characters.</summary>
public partial class VarnoCharacter : StageObjBase;
