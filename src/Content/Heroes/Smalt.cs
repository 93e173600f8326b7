namespace Varno.Content.Heroes;

/// <summary>Stops in mid-air and lets everything fly at once, or rolls through the street for as long as the key is held. His wings are out whenever he is.</summary>
public class Smalt : HeroController
{
    private const float Slows = 0.2f;

    [Part("WingMesh_m")] private readonly Transform _wings = null!;

    protected override void Skills()
    {
        Brings("WingMesh_m", Occasion.Arrives, to: 0.55f);
        Brings("WingMesh_m", Occasion.Wins, from: 0.06f, to: 0.42f);
        Skill(0).KeepsFacing().Pays(Cost.AtStart).Plays("burst").Starts(() =>
        {
            Says(0);
            Hero.SetSpeed(0, 0);
            Effect("fxuse_swallow_000", Hero.Transform.Position);
            ShootOne(Here);
        })
            .Next("burst_end").Until(() => !Grounded || Hero.CurrentFrame >= 1).KeysEndItAfter(0, BreakBy.OtherKeys);

        SkillPhase roll = Keyless(1).KeepsFacing().KeepsFalling().Pays(Cost.AtStart).Plays("roll_start").Starts(() =>
        {
            Hero.SetSpeed(0, 0);
            Says(1);
            PlayUseSE(Row);
            Effect("fxuse_swallow_001", Hero.Transform);
            // Nothing holds on to a ball.
            BuffSelf();
        }).Each(Roll);
        roll.Next("roll").Each(Roll).Until(() => Hero.CurrentFrame >= 1 && (Hero.LockInput || Hero.LockSkill || !Hero.Keys.IsHeld(ButtonId.SKILL1)))
            .Next("roll_end").At(Slows, () => Hero.SetHorizontalSpeed(0));
        Press(1, () =>
        {
            // Whoever shoots as he backs off rolls at his foe.
            if (Hero.ShootLevel != 0) Hero.direction = Hero.ShootDirection.X > 0 ? CharacterDirection.RIGHT : CharacterDirection.LEFT;
            Start(1, roll);
        });
    }

    /// <summary>Whoever holds the key for a jump by the end of the burst jumps, however long he has held it.</summary>
    protected override void SetSkillEnd()
    {
        base.SetSkillEnd();
        if (Hero.CurrentActiveSkill == 0 && Grounded && Hero.Keys is { Early.Key: not ButtonId.JUMP } keys && keys.IsHeld(ButtonId.JUMP) && !keys.IsHeld(ButtonId.SKILL0)) JumpOff();
    }

    private void Roll()
    {
        Hero.SetHorizontalSpeed((int)Hero.direction * Motion.DashSpeed);
        Effect("fxduring_swallow_001", Hero.Transform.Position);
    }

    protected override void PutAway()
    {
        if (_wings is not null) _wings.SceneObject.IsOn = false;
    }

    protected override void OnLogicUpdate()
    {
        if (_wings is null) return;
        bool rolls = Hero.CurMainStatus == MainStatus.SKILL && Hero.CurrentActiveSkill == 1;
        _wings.SceneObject.IsOn = Hero.CurMainStatus != MainStatus.WALLGRAB && (rolls || Hero.CurMainStatus == MainStatus.DASH || !Hero.IsInGround());
    }
}
