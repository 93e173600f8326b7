namespace Varno.Content.Heroes;

/// <summary>
/// A weather house. She changes the weather, and he comes out: he has a gun that charges, and three cuts. When her gauge is empty she is back, and makes both stronger.
/// The skills of the one who is in rest meanwhile.
/// </summary>
public class Fayen : HeroController
{
    private const int Spell = 13101, Sun = 13151, Gun = 13141, Blades = 13111, Him = 1;
    /// <summary>He is out; and her gauge runs down as long.</summary>
    private const int IsOut = 321, RunsDown = 322;
    private const float Opens = 0.2f, Swaps = 0.5f, SwapTime = 0.833f, Shines = 0.2f, ShineTime = 0.5f, CutTime = 1.167f, Rests = 0.9f, Sticks = 0.25f;
    /// <summary>Each with a shout of its own.</summary>
    private static readonly (float At, Voice Shout)[] Cuts = [(0.2f, Voice.SKILL2), (0.54f, Voice.ATTACK1), (0.79f, Voice.SKILL3)];

    [Part("Her door")] private readonly Transform _herDoor = null!;
    [Part("His door")] private readonly Transform _hisDoor = null!;

    private const int LongAgo = 100_000;

    /// <summary>Uses that the one who is in has left, and the milliseconds for which he had rested when he went in.</summary>
    private (float Uses, long Rested)[] _in = [(1, LongAgo), (1, LongAgo)];
    private int _wentIn;

    public override bool SpendsAll => true;

    /// <summary>She comes first.</summary>
    public override void SlotsReady() => TakeSkills(0);

    private void TakeSkills(int form)
    {
        Form = form;
        Hero.SkillKeys.ReInitSkillStruct(0, form == Him ? Gun : Spell, true);
        Hero.SkillKeys.ReInitSkillStruct(1, form == Him ? Blades : Sun, true);
    }

    protected override void Skills()
    {
        Transform hand = ShootPoint(0, 0.4f, 0.95f);
        // Her gauge lasts as long as he is out: that is the price.
        Skill(0).Aims().Pays(Cost.ByHand).Speaks().Shows("fxuse_fayen_000").After(Opens, () =>
        {
            Shoot(hand);
            TellUse();
        }).After(Swaps, () =>
        {
            if (!Hero.IsLocalPlayer) return;
            Hero.selfBuffManager.AddBuff(IsOut, 0, 0, 0);
            Hero.selfBuffManager.AddBuff(RunsDown, 0, 0, 0);
        }).Ends(SwapTime);
        Skill(1).KeepsFacing().Pays(Cost.ByHand).Plays("breathes").Starts(Spend).Starts(() =>
        {
            Says(0);
            PlayUseSE(Row);
            Effect("fxuse_fayen_003", Hero.Transform);
        }).After(Shines, () =>
        {
            BuffSelf();
            Pay();
        }).Ends(ShineTime);

        Form = Him;
        ChargingGun(0, Voice.SKILL1, Vermil.Charge, always: true, charged: [Voice.ATTACK1, Voice.SKILL3]).ShootsOnRelease();
        SkillPhase cuts = Skill(1).Aims().KeepsFacing().Pays(Cost.AtStart).Plays("slices").Holds("Blade").Ends(CutTime).KeysEndItAfter(Rests, BreakBy.AnyKey);
        foreach ((float at, Voice shout) in Cuts)
            cuts.After(at, () =>
            {
                PlayVoiceSE(shout);
                if (at < Cuts[^1].At) StrikeAhead();
                else StrikeAhead(Sticks);
            });
    }

    protected override void OnLogicUpdate() => Swap();

    /// <summary>Whoever presses in the tick in which one of them has gone in already means the other one.</summary>
    protected override bool CanPlayerPressSkill(int skillID)
    {
        Swap();
        return base.CanPlayerPressSkill(skillID);
    }

    private void Swap()
    {
        int form = Hero.selfBuffManager.CheckHasEffectByCONDITIONID(IsOut, 0) ? Him : 0;
        if (form == Form || Hero.CurrentActiveSkill != -1) return;
        (float, long)[] goesIn = [.. Hero.PlayerSkills.Select(slot => (slot.MagazineRemain, slot.LastUseTimer.GetMillisecond()))];
        Hero.Charge.StopCharge(-1);
        TakeSkills(form);
        for (int i = 0; i < _in.Length; i++)
        {
            WeaponStruct slot = Hero.PlayerSkills[i];
            slot.MagazineRemain = _in[i].Uses;
            slot.LastUseTimer += _in[i].Rested + (NowFrame - _wentIn) * GameLogicUpdateManager.m_fFrameLenMS;
        }
        (_in, _wentIn) = (goesIn, NowFrame);
        Effect("fxuse_fayen_001", Hero.Transform);
        if (_herDoor is not null && _hisDoor is not null) (_herDoor.SceneObject.IsOn, _hisDoor.SceneObject.IsOn) = (form != Him, form == Him);
    }
}
