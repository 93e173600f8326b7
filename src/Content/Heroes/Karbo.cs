namespace Varno.Content.Heroes;

/// <summary>Puts out whoever stands in the way, twice if he is quick. Behind his cape nothing reaches him, and his cone shoots by itself; it also does so without the cape, whatever he does, for whoever chooses that.</summary>
public class Karbo : HeroController
{
    private const float Draws = 0.15f, Cut = 0.3f, Rests = 0.2f;
    /// <summary>The first shot comes with the cape, so that nobody hides behind it for nothing.</summary>
    private const int Shoots = 1;
    private const int Caped = 12611, Alone = 12612, LastChoice = 3;

    private Transform _cone = null!;
    private int _next;
    private bool _isAlone, _burns;

    public override void SlotsReady() => _isAlone = InitEnhanceSkill(1, Caped, Caped, Caped, Alone) == LastChoice;

    protected override void Skills()
    {
        // The cone goes up ahead of him, and comes back when he does.
        Brings("Guard", Occasion.Arrives, to: 0.4f);
        Brings("Guard", Occasion.Leaves, from: 0.4f);
        _cone = ShootPoint(1, 0.2f, 1.7f);
        Strike(0, Cost.ByHand);
        Strike(1, Cost.AtShot);
        // He stands behind it until the cone is empty or he wants something else. The key that has brought him there lets him out, and does no more.
        SkillPhase hides = Keyless(1).KeepsFacing().KeepsFalling().Pays(Cost.ByHand).Plays("hides").Holds("Guard").Parries(() => { }).Starts(() =>
        {
            Says(1);
            Hero.SetSpeed(0, 0);
            _next = Shoots;
        }).Each(Glow).Until(() => Passed > _next && Running.MagazineRemain < 1 || Passed > 1 && Hero.Keys is var keys
            && (keys.HasJustPressed(ButtonId.SHOOT) || keys.HasJustPressed(ButtonId.SKILL0) || keys.Early.Counts(ButtonId.SKILL1)));
        Press(1, () =>
        {
            if (!_isAlone)
            {
                Start(1, hides);
                return;
            }
            Says(1);
            (_burns, _next) = (true, NowFrame);
        });
    }

    public override void OverrideDelegateEvent()
    {
        base.OverrideDelegateEvent();
        var press = Hero.Hooks.PlayerPressSkillCB;
        // The next press puts it out, also between two shots.
        Hero.Hooks.PlayerPressSkillCB = slot =>
        {
            if (slot == 1 && _burns) _burns = false;
            else press(slot);
        };
    }

    /// <summary>Whatever stops him puts it out.</summary>
    public override void ExtraVariableInit()
    {
        base.ExtraVariableInit();
        _burns = false;
    }

    protected override void PutAway() => _burns = false;

    public override void ControlCharacterDead()
    {
        base.ControlCharacterDead();
        _burns = false;
    }

    /// <summary>Without the cape it needs none of his hands, and goes on with whatever he does until it is empty.</summary>
    protected override void OnLogicUpdate()
    {
        WeaponStruct cone = Hero.PlayerSkills[1];
        _burns &= cone.MagazineRemain >= 1;
        if (!_burns || NowFrame < _next) return;
        SKILL_TABLE row = cone.BulletData!;
        _next = NowFrame + PaceOf(row);
        ShootRow(cone, row, _cone.Position, WayOf(row, _cone.Position));
        PayNow(1);
    }

    private static int PaceOf(SKILL_TABLE row) => (int)(row.n_FIRE_SPEED / GameLogicUpdateManager.m_fFrameLenMS);

    private void Strike(int step, Cost cost) => Skill(0, step, onRelease: true).Aims().KeepsFacing().Pays(cost).Plays("winds").Speaks().Ends(Draws)
        .Next("flies").RunsUp()
        .Next("swipes").Starts(GainEdge).Hits().Starts(() =>
        {
            Effect(step == 0 ? "fxuse_karbo_000" : "fxuse_karbo_001", Hero.Transform);
            OpenNextStep();
        }).Ends(Cut).KeysEndItAfter(Rests, BreakBy.AnyKey);

    /// <summary>The cone shoots by itself, at its own pace, and wherever somebody is.</summary>
    private void Glow()
    {
        if (Passed < _next || Running.MagazineRemain < 1) return;
        _next = Passed + PaceOf(Row);
        Shoot(_cone, Hero.UseAutoAim ? Hero.Aim.CalibrateAimDirection(_cone.Position, Hero.IAimTargetLogicUpdate) : Hero.ShootDirection);
        VarnoBattleUtility.UpdateSkillCD(Running);
        TellUse();
    }
}
