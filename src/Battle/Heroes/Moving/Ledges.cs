namespace Varno.Battle;

/// <summary>Drops through ledges.</summary>
public sealed class Ledges(VarnoCharacter hero)
{
    /// <summary>Lets go of the ledge that he stands on, unless that would lead him out of the picture.</summary>
    public void Drop()
    {
        if (LockRangeEvent.EndsBelow(hero.Legs.LogicPosition.vec3)) return;
        hero.SetStatus(MainStatus.FALL, SubStatus.FALL);
        hero.Controller.JumpThrough = true;
        hero.Jump.Count = 1;
    }
}
