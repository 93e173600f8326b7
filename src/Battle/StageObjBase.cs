namespace Varno.Battle;

/// <summary>Whatever fights or can be boarded in a stage.</summary>
public abstract partial class StageObjBase : Component;
