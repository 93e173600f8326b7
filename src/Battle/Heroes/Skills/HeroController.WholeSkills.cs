namespace Varno.Battle;

/// <summary>Whole skills that several heroes share, each with times of his own.</summary>
public abstract partial class HeroController
{
    /// <summary>He turns to his target and fires once. After the rest any key ends it.</summary>
    protected SkillPhase Throws(int slot, float fires, float ends, float rests, float ahead = 0.4f, float height = 0.95f, bool onRelease = true)
    {
        Transform hand = ShootPoint(slot, ahead, height);
        return Skill(slot, onRelease: onRelease).Aims().Speaks().After(fires, () => Shoot(hand)).Ends(ends).KeysEndItAfter(rests, BreakBy.AnyKey);
    }

    /// <summary>He turns to his target and strikes there. After the rest any key ends it.</summary>
    /// <param name="place">How far ahead of him it strikes; 0 is all around.</param>
    protected SkillPhase Strikes(int slot, string clip, float at, float rests, float place = 1) =>
        Skill(slot).Aims().KeepsFacing().Plays(clip).Speaks().After(at, () => ShootOne(Here + place * Ahead)).KeysEndItAfter(rests, BreakBy.AnyKey);

    /// <summary>A skill that is held back first, and begins with the charge that it has reached. By the player's setting its key is held, or pressed twice.</summary>
    protected SkillPhase HeldSkill(int slot, ChargeSounds sounds)
    {
        VarnoCharacter hero = Hero;
        DressCharge(slot, sounds);
        SkillPhase first = First(slot);
        _keepsCharge[slot] = true;
        Press(slot, () =>
        {
            UpdateTimer clock = hero.PlayerSkills[slot].ChargeTimer;
            if (!clock.IsStarted()) clock.TimerStart();
            else if (hero.PlayerSetting.AutoCharge != 0) LetGo();
        });
        _keys[(Form, slot, 0, true)] = new(() =>
        {
            if (hero.PlayerSetting.AutoCharge == 0) LetGo();
        }, first);
        return first;

        void LetGo()
        {
            int charge = hero.PlayerSkills[slot].ChargeLevel;
            hero.Charge.StopCharge(slot);
            Start(slot, first, charge);
        }
    }

    /// <summary>
    /// A gun that charges. By the player's setting one press begins the charge and the next one lets it go, or it shoots at once and grows while the key is held.
    /// Where the row of a full charge opens a step, the next press fires that without another charge. A row that the player has chosen instead may have no charges: it is aimed, and fires when the key comes up.
    /// </summary>
    /// <param name="always">The press that lets go fires even without a charge, and so does a key that went down too early when it comes up. A held key charges while the skill rests.</param>
    /// <param name="charged">What he says to each charge, if that is something else.</param>
    protected ChargingGun ChargingGun(int slot, Voice voice, ChargeSounds sounds, bool always = false, params Voice[] charged)
    {
        DressCharge(slot, sounds);
        ChargingGun gun = _guns[slot] = new(this, slot, voice, always, charged);
        Press(slot, gun.Press);
        Release(slot, gun.Release);
        return gun;
    }

    /// <summary>Whoever has two guns shoots a full charge with the right one, and what that leaves open with the left. For both he stands, or steers on through the air.</summary>
    /// <param name="next">The step that a full charge opens: the place of its row among those of the skill.</param>
    /// <param name="answer">What he says to that one.</param>
    protected void ShootsWithBothArms(ChargingGun gun, int next = Full + 1, Voice answer = Voice.SKILL1)
    {
        const float Fires = 0.15f, Rests = 0.35f;
        Transform muzzle = ShootPoint(gun.Slot, 0.5f, 1);
        Arm(gun.AtCharge(Full).Pays(Cost.ByHand), "other", Voice.SKILL1);
        Arm(Skill(gun.Slot, step: next), "skill", answer);

        void Steer() => Hero.SetHorizontalSpeed(Grounded ? 0 : Hero.Motion.Steered);
        void Arm(SkillPhase shoots, string clip, Voice voice) => shoots.Aims().KeepsFalling().PlaysAimed(clip).Starts(() => PlayVoiceSE(voice)).Each(Steer).After(Fires, () => ShootStep(muzzle)).KeysEndItAfter(Rests, BreakBy.AnyKey);
    }

    /// <summary>A gun that charges for as long as its key is held, whatever the setting, and fires when the key comes up.</summary>
    protected void HeldGun(int slot, Voice voice, ChargeSounds sounds)
    {
        DressCharge(slot, sounds);
        _heldGun = new(this, slot, voice);
        Press(slot, _heldGun.Press);
        Release(slot, _heldGun.Release);
    }

    /// <summary>Others hear a common, quieter charge. Everybody's looks like him.</summary>
    private void DressCharge(int slot, ChargeSounds sounds) => Hero.Charge.Dress(slot, Hero.IsLocalPlayer ? sounds : new("BattleSE02", "bt_charge_lp", "bt_charge_stop"),
        ChargeData.Of(OwnName));

    /// <summary>A hop, and then a dash that hits whoever is in the way; their clips are "strike_start" and "strike".</summary>
    /// <param name="step">A further one turns to whoever is near by then: the first has gone past him.</param>
    protected SkillPhase DashStrike(int slot, bool opensCombo = false, int step = 0)
    {
        const float Hop = 0.5f, Faster = 2.5f, Lasts = 0.44f;
        VarnoCharacter hero = Hero;
        SkillPhase hops = Skill(slot, step);
        if (step > 0) hops.Aims();
        return hops.Plays("strike_start").KeepsFacing().KeepsFalling().Pays(Cost.ByHand)
            .Starts(() =>
            {
                Says(slot);
                if (step > 0) TurnToMet();
                if (Grounded) hero.Looks.Play(hero.Looks.JumpUpFx);
                hero.SetSpeed((int)hero.direction * Motion.WalkSpeed, (int)(Motion.JumpSpeed * Hop));
            }).Until(() => hero.Velocity.y <= 0)
            .Next("strike").Hits().Starts(() =>
            {
                if (!opensCombo) Pay();
                if (opensCombo || step > 0) OpenNextStep();
                TakeOff();
                hero.SetSpeed((int)hero.direction * (int)(Motion.DashSpeed * Faster), 0);
            }).Ends(Lasts).Finally(() => hero.Velocity = VInt3.zero);
    }

    /// <summary>The same for whoever floats while he draws: off the ground he hops a little, in the air he hangs, and the dash is level.</summary>
    /// <param name="hop">In parts of his usual jump.</param>
    protected SkillPhase FloatStrike(int slot, float hop)
    {
        const float Draws = 0.12f, Faster = 4, Lasts = 0.25f, Rests = 0.05f;
        VarnoCharacter hero = Hero;
        SkillPhase strikes = Skill(slot).KeepsFacing().Pays(Cost.AtStart).Plays("strike_start").Starts(() =>
            {
                bool hops = Grounded;
                Says(slot);
                TakeOff();
                if (hops) hero.SetSpeed((int)(hop * (int)hero.direction * Motion.WalkSpeed), (int)(hop * Motion.JumpSpeed));
            }).Ends(Draws)
            .Next("strike").Hits().Starts(() =>
            {
                TakeOff();
                hero.SetSpeed((int)hero.direction * (int)(Motion.DashSpeed * Faster), 0);
            }).Ends(Lasts).Finally(() => hero.Velocity = VInt3.zero);
        strikes.Next("slows").KeysEndItAfter(Rests, BreakBy.AnyKey);
        return strikes;
    }

    /// <summary>He rises, gathers himself in the air, which a line such as poises_marl shows, and bursts, and shines all over until he falls; what hangs on the row comes along.</summary>
    protected SkillPhase RisesAndBursts(int slot)
    {
        const float Lift = 7, Rise = 0.15f, Gathers = 0.35f, Bursts = 0.2f, Bright = 1.8f;
        return Skill(slot, onRelease: true).KeepsFacing().Pays(Cost.AtStart).Plays("crouched").Speaks().Flies(Lift, Lift, Rise)
            .Next("gathers").Trails("poises_" + OwnName).Starts(() => Shine(Bright)).Ends(Gathers).Finally(() => Shine(1))
            .Next("bursts").Starts(() => Shine(Bright)).Finally(() => Shine(1)).After(Bursts, () =>
            {
                ShootOne(Middle);
                ShootLink(Middle);
            });

        void Shine(float light) => Hero.CharacterMaterials?.MultiColorColor(light, light, light);
    }

    /// <summary>An area stays around him, and its condition on him.</summary>
    protected SkillPhase Shields(int slot, float comes = 0.22f, bool onRelease = false)
    {
        const float Rests = 0.5f;
        return Skill(slot, onRelease: onRelease).KeepsFacing().Plays("breathes").Speaks().At(comes, () =>
        {
            Surround();
            BuffSelf();
            Pay();
        }).KeysEndItAfter(Rests, BreakBy.AnyKey);
    }

    /// <summary>He stands and waits, and no hit hurts him. After the first one his key calls the phase that this gives, and he is safe until that is over; without a hit or without the key, that was all. Whoever is hit late still has a moment for it, but isn't safe any more.</summary>
    /// <param name="onRelease">The key does so when it comes up: it can be held while he waits.</param>
    protected SkillPhase StrikesBack(int slot, string clip, bool onRelease = false, params string[] holds)
    {
        const float Waits = 1.2f, Lowers = 0.42f;
        (bool isHit, bool isCalled) = (false, false);
        return Skill(slot).KeepsFacing().Pays(Cost.AtStart).Plays("waits").Holds(holds).Trails("guards_" + OwnName).Starts(() =>
            {
                Says(slot);
                (isHit, isCalled) = (false, false);
            }).Parries(() => isHit = true).KeysEndItAfter(0.2f, BreakBy.FreshKeys).Until(() => IsOver(Waits))
            .Next("waits").OnlyIf(() => isHit && !isCalled).KeysEndItAfter(0, BreakBy.OtherKeys).Until(() => IsOver(Lowers))
            .Next(clip).OnlyIf(() => isCalled).Parries(static () => { }).Starts(TurnToBlow);

        bool IsOver(float seconds) => (isCalled = isHit && IsCalled()) || Passed * GameLogicUpdateManager.m_fFrameLen > seconds;
        bool IsCalled() => onRelease ? Hero.Keys.IsReleased(KeyHandling.SkillKey(slot)) : Hero.Keys.IsPressed(KeyHandling.SkillKey(slot));
    }

    /// <summary>He throws something that marks; while the mark lasts he is with the one who bears it at once, and strikes.</summary>
    /// <param name="effect">Seen where he goes, and where he comes.</param>
    /// <param name="holds">In his hands all the time, as <see cref="SkillPhase.Holds"/> tells.</param>
    /// <returns>The strike.</returns>
    protected SkillPhase Marks(int slot, float throws = 0.2f, float rests = 0.2f, float lasts = 0.4f, float strikes = 0.4f, string effect = "", params string[] holds)
    {
        Transform hand = ShootPoint(slot, 0.4f, 1);
        void Show()
        {
            if (effect.Length > 0) Effect(effect, Here);
        }

        // One at a time: until it has met somebody, or nobody, it is still to be paid for.
        Skill(slot, onRelease: true).OnlyIf(() => !_price.IsOwed(slot)).Aims().Pays(Cost.ByHand).Holds(holds).Speaks().After(throws, () =>
        {
            ThrowMark(hand);
            TellFreeUse();
            _mark.Fly(slot, Row);
        }).Ends(lasts).KeysEndItAfter(rests, BreakBy.AnyKey);
        return Skill(slot, step: 1).Aims().KeepsFacing().Plays("crouched").Holds(holds).Starts(() => PlayVoiceSE(Voice.SKILL3)).Starts(Show).Ends(0)
            .Next("flies").Starts(GoToMarked).Until(HasLeapt).Finally(EndMove)
            .Next("swipes").Hits().Starts(Show).Starts(OpenNextStep).Ends(strikes).KeysEndItAfter(rests, BreakBy.AnyKey);
    }
}
