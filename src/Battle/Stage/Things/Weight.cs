namespace Varno.Battle;

/// <summary>What heavy things do to those in their way.</summary>
internal static class Weight
{
    /// <summary>A hero, or what he rides.</summary>
    public static (StageObjBase Who, Controller2D Body) Of(VarnoCharacter hero) => hero.UsingVehicle && hero.refRideBaseObj is { } ride ? (ride, ride.Controller) : (hero, hero.Controller);

    public static void Hit(StageObjBase who, int skill)
    {
        Vector3 at = who.Transform.Position;
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.STAGE_SKILL_ATK_TARGET, new EventManager.StageSkillAtkTargetParam { tTrans = who.Transform, nSkillID = skill, bAtkNoCast = true, tPos = at, tDir = at });
    }

    /// <summary>Out from below a box, backward from where the hero looks.</summary>
    public static void PushAside(VarnoCharacter hero, Controller2D body, in Bounds box)
    {
        float at = body.Transform.Position.X, width = body.Collider2D.Bounds.Size.X;
        bool looksRight = hero.ModelTransform?.LocalScale.Z == 1;
        var way = new Vector3(looksRight ? MathF.Min(0, box.Min.X - (at + width)) : MathF.Max(0, box.Max.X - (at - width)), 0, 0);
        body.AddLogicPosition(new(way));
        body.Transform.LocalPosition += way;
    }
}
