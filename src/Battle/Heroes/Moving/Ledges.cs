namespace Varno.Battle;

/// <summary>Drops through ledges.</summary>
public sealed class Ledges(VarnoCharacter hero)
{
    /// <summary>Lets go of the ledge that he stands on.</summary>
    public void Drop()
    {
        hero.SetStatus(MainStatus.FALL, SubStatus.FALL);
        hero.Controller.JumpThrough = true;
        hero.Jump.Count = 1;
    }
}
