using static Varno.Battle.HumanBase.AnimateId;

namespace Varno.Content.Heroes;

/// <summary>Steam that charges, and that lifts him a third time when he is in the air. The sugar bowl comes along, and rams whoever is rude.</summary>
public class TeaSet : HeroController
{
    /// <summary>The lift, in parts of a jump's speed.</summary>
    private const float Along = 0.5f, Upward = 0.8f, Lifts = 0.25f, Thousand = 1000, Fades = 0.1f;

    private SkillPhase _steam = null!;
    private bool _isUsed;
    /// <summary>In the air he dashes with it, too.</summary>
    private FxBase? _puffs;

    protected override void Skills()
    {
        FxManager.Instance.PreloadFx("rush_teaset");
        ChargingGun(0, Voice.SKILL1, new("SkillSE_ZAFFER", "zaf_charge_lp", "zaf_charge_stop") { Level2 = ("SkillSE_ZAFFER", "zaf_whistles") });
        Calls(1, 0, 0.6f, 0.3f);
        float jump = Motion.JumpSpeed / Thousand;
        _steam = Keyless(1).KeepsFacing().Clips(ANI_JUMP, ANI_JUMP, ANI_JUMP).Starts(() =>
        {
            Effect("fxuse_teaset_000", Hero.Transform);
            PlaySkillSE("zaf_boil02");
            Hero.Jump.Check3rdJumpTrigger(false);
        }).Flies(Along * jump, Upward * jump, Lifts);
    }

    public override void OverrideDelegateEvent()
    {
        base.OverrideDelegateEvent();
        Hero.Hooks.NoJumpLeftCB = Lift;
        Hero.Hooks.PlayerPressDashCB = key =>
        {
            if (Grounded || _isUsed || Hero.Dash.CanUseDash) Hero.Dash.PlayerPressDash(key);
            else Lift();
        };
    }

    /// <summary>Whoever has no jump and no dash left in the air has steam for one more, until he stands again.</summary>
    private void Lift()
    {
        if (_isUsed || Hero is not { CurrentActiveSkill: -1, CurMainStatus: MainStatus.JUMP or MainStatus.FALL or MainStatus.AIRDASH }) return;
        _isUsed = true;
        Start(1, _steam);
    }

    /// <summary>The sugar bowl doesn't get in with him.</summary>
    protected override void PutAway() => Dismiss(Pets<RammingPet>());

    protected override void OnLogicUpdate()
    {
        if (Grounded) _isUsed = false;
        bool dashes = Hero.CurMainStatus == MainStatus.AIRDASH;
        if (dashes == _puffs is not null) return;
        if (_puffs is { IsEnd: false }) _puffs.StopEmittingBackToPool(Fades);
        _puffs = dashes ? FxManager.Instance.PlayReturn<FxBase>("rush_teaset", Hero.Transform, Facing) : null;
    }
}
