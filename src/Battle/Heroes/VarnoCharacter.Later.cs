namespace Varno.Battle;

/// <summary>What heroes will be able to.</summary>
public abstract partial class VarnoCharacter
{
    /// <summary>Sends out the drone of a Moonstrike that fights by itself.</summary>
    internal void ActivateFSRaySplasher() => Later.Call();
}
