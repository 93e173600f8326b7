namespace Varno.Battle;

/// <summary>A hero whom a stage's script brings and steers.</summary>
public sealed class VarnoNPCCharacter : VarnoCharacter
{
    public override bool CheckIsLocalPlayer() => false;
}
