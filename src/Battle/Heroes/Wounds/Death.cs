namespace Varno.Battle;

/// <summary>How a hero falls, is hidden, and comes back when the player goes on.</summary>
public sealed class Death(VarnoCharacter hero)
{
    /// <summary>The body lies there for so many seconds.</summary>
    internal const float BodyStays = 1.5f;
    private const int LastFocus = 3;
    private const string Fall = "obj_player_die";

    private readonly List<Renderer> _hidden = [];

    /// <summary>How often he has got up again.</summary>
    internal int Rises;

    /// <summary>The body is hidden, or needn't be any more.</summary>
    public bool bIsDeadEnd { get; internal set; }

    private static void Tell<T>(EventManager.ID id, T value) => GenericEventManager.Instance.NotifyEvent(id, value);

    /// <summary>He leaves the stage without a fall.</summary>
    internal void Remove()
    {
        hero.SetStatus(MainStatus.IDLE, SubStatus.IDLE);
        if (hero.IsLocalPlayer) hero.IsLocalPlayer = false;
        hero.bNeedUpdateAlways = true;
        hero.NullHurtAction();
        hero.RemovePlayerObjInfoBar();
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.STAGE_PLAYER_DESTROY_ED, hero, true);
        if (hero.CharacterMaterials is { } look) look.Disappear(Gone);
        else Gone();

        void Gone()
        {
            hero.bNeedUpdateAlways = false;
            hero.SetActiveFalse();
        }
    }

    internal void Begin()
    {
        hero.Controller.Collider2D.ComponentEnabled = hero.AllowAutoAim = bIsDeadEnd = false;
        hero.bNeedUpdateAlways = true;
        hero.selfBuffManager.Init(hero);
        if (hero.IsJacking)
        {
            if (hero.Transform.Parent is not null) hero.Transform.SetParent(null);
            hero.IgnoreGravity = false;
        }
        hero.Hp = 0;
        hero.UpdateHurtAction();
        hero.Charge.StopCharge(-1);
        hero.UpdateSkillIcon(hero.PlayerSkills);
        foreach (WeaponStruct skill in hero.PlayerSkills)
            if (skill.FastBulletDatas.Length > 0) skill.FastBulletDatas[0] = skill.BulletData!;
        hero.Wounds.Forget();
        hero.Hooks.PlayVoiceCB(Voice.LOSE1);
        hero.Sounds.PlayBattleSE(BattleCue.Die);
        FxManager.Instance.Play(Fall, hero.AimPosition, Quaternion.Identity);
        if (hero.CurrentActiveSkill == WeaponSlots.Strike) hero.CurrentActiveSkill = -1;
        else hero.Control?.ClearSkill();
        hero.Meshes.DisableCurrentWeapon();
        hero.Passives.EndChip();
        hero.Hover.PlayerStopHovering(false);
        hero.Motion.Halt();
        // Nobody lets go of its keys any more.
        hero.refRideBaseObj?.StopRideObj();
        hero.SetStatus(MainStatus.HURT, SubStatus.HURT_BEGIN);
        hero.StartRoutine(HideBody());
        if (hero.sNetSerialID == GameServerService.Instance.PlayerIdentify)
            Tell(EventManager.ID.STAGE_CAMERA_FOCUS, new EventManager.StageCameraFocus { nMode = LastFocus });
    }

    private IEnumerator<Wait?> HideBody()
    {
        for (float lies = 0; lies < BodyStays && !bIsDeadEnd; lies += GameTime.Delta)
        {
            yield return CoroutineDefine._waitForEndOfFrame;
            while (VarnoGameManager.Instance.IsGamePause) yield return CoroutineDefine._waitForEndOfFrame;
        }
        Hide();
        hero.bNeedUpdateAlways = false;
    }

    /// <summary>Hides what can be seen of him, once.</summary>
    internal void Hide()
    {
        if (bIsDeadEnd) return;
        bIsDeadEnd = true;
        foreach (Renderer part in hero.SceneObject.GetAllBelow<Renderer>())
            if (part.ComponentEnabled)
            {
                part.ComponentEnabled = false;
                _hidden.Add(part);
            }
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.STAGE_PLAYER_DESTROY_ED, hero, false);
    }

    /// <summary>Whoever comes into a fight that goes on can't be hurt for a moment.</summary>
    internal void Protect() => hero.selfBuffManager.AddBuff(VarnoConst.REBOOT_BUFFID, 0, 0, 0,
        how: PerBuffManager.ADD_BUFF_BIT_PARAM.AddNoCheckCollider | (hero.sNetSerialID == GameServerService.Instance.PlayerIdentify ? 0 : PerBuffManager.ADD_BUFF_BIT_PARAM.FromNet));

    /// <summary>Brings him back with all his health, at a place if one is told.</summary>
    internal void Continue(Vector2? at)
    {
        if (at is { } place) hero.Controller.SetLogicPosition(new VInt3(new Vector3(place, 0)));
        Rises++;
        hero.DerivedContinueCall();
        hero.BeginLife(hero.MaxHp);
        hero.NullHurtAction();
        hero.selfBuffManager.Init(hero);
        Protect();
        hero.ForgetHits();
        hero.ForgetHolds();
        foreach (Renderer part in _hidden) part.ComponentEnabled = true;
        _hidden.Clear();
        bIsDeadEnd = true;
        bool wasStill = !hero.bNeedUpdateAlways;
        hero.bNeedUpdateAlways = hero.LockInput = true;
        // Belts and winds have pushed him all the while, and nothing moved him.
        hero.Motion.Halt();
        hero.Hover.UpdateFlyDirection(0);
        hero.IgnoreGravity = true;
        if (StageUpdate.gbRegisterPvpPlayer)
        {
            hero.StartRoutine(ComeByBeam(() => Appear(wasStill)));
            return;
        }
        if (hero.UsingVehicle) hero.SetStatus(MainStatus.RIDE_ARMOR, SubStatus.RIDE_ARMOR);
        else hero.SetStatus(MainStatus.FALL, SubStatus.FALL);
        Appear(wasStill);
    }

    /// <summary>A beam first, then he stands there.</summary>
    internal IEnumerator<Wait?> ComeByBeam(Action done)
    {
        yield return CoroutineDefine._waitForEndOfFrame;
        yield return Wait.For(hero.Arrival.Shine(hero.Transform.Position));
        if (hero.UsingVehicle) hero.SetStatus(MainStatus.RIDE_ARMOR, SubStatus.RIDE_ARMOR);
        else hero.SetStatus(MainStatus.IDLE, SubStatus.IDLE);
        done();
    }

    private void Appear(bool wasStill)
    {
        hero.Control?.ControlCharacterContinue();
        hero.IsJacking = false;
        if (hero.CharacterMaterials is { } look) look.Appear(Back);
        else Back();

        void Back()
        {
            (hero.Controller.Collider2D.ComponentEnabled, hero.AllowAutoAim) = (!hero.UsingVehicle, true);
            hero.ForgetHolds();
            if (hero.sNetSerialID == GameServerService.Instance.PlayerIdentify)
            {
                hero.IsLocalPlayer = true;
                // Who had fallen before he came arrives only now.
                BattleInfoUI.Instance?.SwitchOptionBtn(true, 2);
            }
            if (wasStill) hero.bNeedUpdateAlways = false;
            hero.Sounds.PlayBattleSE(BattleCue.Revive);
            Tell(EventManager.ID.STAGE_PLAYER_SPWAN_ED, hero);
            hero.Meshes.Forget();
            hero.Meshes.EnableCurrentWeapon();
            if (hero.Slots.Weapon is { ChipEfx: { } chip, chip_switch: true } && hero.tRefPassiveskill is { } passives)
            {
                passives.bUsePassiveskill = true;
                chip.ActiveChipSkill(true, true);
            }
            hero.InitImportantVar();
        }
    }
}
