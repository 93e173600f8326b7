namespace Varno.Content.Heroes;

/// <summary>CH043. Comets that cross. When the leaf is dry he is gold all over for a while.</summary>
public class GoldLeaf : HeroController
{
    private const float Dries = 0.3f;

    [Part("Gold")] private readonly Transform _gold = null!;

    protected override void Skills()
    {
        Buster(0, Voice.SKILL1, new("SkillSE_VERMIL", "ver_charge_lp", "ver_charge_stop"), always: true);
        Skill(1).KeepsFacing().Plays("bursts").Starts(() => Says(1)).Acts(Dries, () =>
        {
            Shoot(_refEntity.Transform.Position);
            BuffSelf();
        });
    }

    protected override void OnLogicUpdate()
    {
        if (_gold is not null) _gold.SceneObject.IsOn = _refEntity.selfBuffManager.CheckHasEffectByCONDITIONID(_refEntity.PlayerSkills[1].BulletData!.n_CONDITION_ID, 0);
    }
}
