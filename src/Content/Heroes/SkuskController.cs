namespace Varno.Content.Heroes;

/// <summary>A stone fist that flies the harder the longer he holds it back, and a row of lights along the street.</summary>
public class SkuskController : HeroController
{
    private const int Every = 300;
    private const float FirstLight = 1.25f;

    private int _lit = int.MaxValue, _began;
    private Vector3 _from, _way;

    private WeaponStruct Lamps => _refEntity.PlayerSkills[1];
    private bool Lights => _lit < Lamps.BulletData!.n_NUM_SHOOT;

    protected override void Skills()
    {
        Charge charge = _refEntity.Charge;
        charge.Dress(0, new("BattleSE", "bt_bl_charge_lp", "bt_bl_charge_stop"));
        Press(0, () => _refEntity.PlayerSkills[0].ChargeTimer.TimerStart());
        Release(0, () =>
        {
            charge.StopCharge(0);
            ShootBuster(0, Voice.SKILL2);
        });
        Skill(1).OnGround().KeepsFacing().Pays(Cost.ByHand).Starts(BeginRow);
    }

    public override void OverrideDelegateEvent()
    {
        base.OverrideDelegateEvent();
        _refEntity.Hooks.EnterRideArmorEvt = ride =>
        {
            _lit = int.MaxValue;
            return _refEntity.EnterRideArmor(ride);
        };
    }

    /// <summary>One row at a time.</summary>
    protected override bool CheckCanTriggerSkill(int slot) => (slot == 0 || !Lights) && base.CheckCanTriggerSkill(slot);

    private void BeginRow()
    {
        VarnoCharacter hero = _refEntity;
        PlayVoiceSE(Voice.SKILL1);
        VarnoBattleUtility.UpdateSkillCD(Running);
        (_lit, _began, _from, _way) = (0, NowFrame, hero.Transform.Position, WalkedBack ? -Ahead : Ahead);
    }

    protected override void OnLogicUpdate()
    {
        // He may have let go of the key while he couldn't shoot.
        if (_refEntity.PlayerSkills[0].ChargeTimer.IsStarted() && !_refEntity.Keys.IsHeld(ButtonId.SKILL0)) _refEntity.Charge.StopCharge(0);
        ContinueRow();
    }

    /// <summary>The row goes on whatever becomes of him.</summary>
    private void ContinueRow()
    {
        if (!Lights || (NowFrame - _began) * GameLogicUpdateManager.m_fFrameLenMS <= _lit * Every) return;
        VarnoCharacter hero = _refEntity;
        WeaponStruct slot = Lamps;
        Vector3 at = _from + _way * (slot.BulletData!.f_DISTANCE * _lit++ + FirstLight);
        hero.Shots.PushBulletDetail(slot.BulletData, slot.weaponStatus, at, slot.SkillLV, Vector3.UnitX, nSetDir: 1);
        if (slot.weaponStatus is { } status) hero.CheckUsePassiveSkill(1, status, slot.Muzzle);
    }
}
