namespace Varno.Content.Heroes;

/// <summary>Jeis. Stops in mid-air and lets everything fly at once, or rolls through the street for as long as the key is held. His wings are out whenever he is.</summary>
public class Smalt : HeroController
{
    private const float Slows = 0.2f;

    [Part("WingMesh_m")] private readonly Transform _wings = null!;

    protected override void Skills()
    {
        Skill(0).KeepsFacing().Pays(Cost.AtStart).Plays("burst").Starts(() =>
        {
            PlayVoiceSE(Voice.SKILL1);
            _refEntity.SetSpeed(0, 0);
            Effect("fxuse_swallow_000", _refEntity.Transform.Position);
            Shoot(_refEntity.Transform.Position);
        })
            .Next("burst_end").Until(() => !Grounded || _refEntity.CurrentFrame >= 1).Breaks(0, BreakBy.OtherKeys);

        Skill(1).KeepsFacing().KeepsFalling().Pays(Cost.AtStart).Plays("roll_start").Starts(() =>
        {
            PlayVoiceSE(Voice.SKILL2);
            PlayUseSE(Row);
            Effect("fxuse_swallow_001", _refEntity.Transform);
            // Nothing holds on to a ball.
            BuffSelf();
        }).Each(Roll)
            .Next("roll").Each(Roll).Until(() => _refEntity.CurrentFrame >= 1 && (_refEntity.LockSkill || !_refEntity.Keys.IsHeld(ButtonId.SKILL1)))
            .Next("roll_end").ActsAt(Slows, () => _refEntity.SetHorizontalSpeed(0));
    }

    private void Roll()
    {
        _refEntity.SetHorizontalSpeed((int)_refEntity.direction * Motion.DashSpeed);
        Effect("fxduring_swallow_001", _refEntity.Transform.Position);
    }

    protected override void OnLogicUpdate()
    {
        if (_wings is null) return;
        bool rolls = _refEntity.CurMainStatus == MainStatus.SKILL && _refEntity.CurrentActiveSkill == 1;
        _wings.SceneObject.IsOn = _refEntity.CurMainStatus is not (MainStatus.WALLGRAB or MainStatus.RIDE_ARMOR) && (rolls || _refEntity.CurMainStatus == MainStatus.DASH || !Grounded);
    }
}
