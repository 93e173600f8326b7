namespace Varno.Battle;

/// <summary>The hero of this device's player: follows the keys, tells the room what they do, and keeps the buttons in step with his weapons.</summary>
public sealed class VarnoConsoleCharacter : VarnoNetCharacter
{
    private const int Riding = (int)MainStatus.RIDE_ARMOR;

    private readonly RecordSender _records;
    private readonly PadButtons _buttons;

    public VarnoConsoleCharacter()
    {
        IsLocalPlayer = true;
        (_records, _buttons) = (new(this), new(this));
    }

    protected override void OnStarted()
    {
        base.OnStarted();
        GenericEventManager.Instance.AttachEvent(EventManager.ID.UPDATE_SETTING, UpdateSetting);
        // The room knows only some of it.
        if (IsLocalPlayer && StageUpdate.gbIsNetGame) _records.SendSetting();
    }

    protected override void OnRemoved()
    {
        GenericEventManager.Instance.DetachEvent(EventManager.ID.UPDATE_SETTING, UpdateSetting);
        base.OnRemoved();
    }

    public override void SetActiveFalse()
    {
        GenericEventManager.Instance.DetachEvent(EventManager.ID.UPDATE_SETTING, UpdateSetting);
        base.SetActiveFalse();
    }

    protected override void UpdateCharacterInput()
    {
        if (BattleInfoUI.Instance is { IsBehindPage: true }) InputManager.Instance.Rest();
        else InputManager.Instance.ManualUpdate();
    }

    protected override void LogicNetworkUpdate() => _records.SendTick();

    protected override void UpdateValue()
    {
        base.UpdateValue();
        if (!IsJacking) _buttons.Show();
    }

    public override void LateUpdateFunc()
    {
        base.LateUpdateFunc();
        _buttons.Greet();
    }

    /// <summary>This is the game that says so.</summary>
    internal override bool HasFallen => Hp < 1;

    internal override void TriggerDeadAfterHurt(string killer)
    {
        if (IsLocalPlayer && StageUpdate.gbIsNetGame) _records.SendDeath(killer);
        PlayerDead(false);
    }

    /// <summary>Plays on by the settings that were saved last.</summary>
    public void UpdateSetting()
    {
        if (!IsLocalPlayer) return;
        PlayerSetting = VarnoPlayerLocalData.Instance.SaveData.Setting;
        SetBanAutoAim(false);
        if (StageUpdate.gbIsNetGame) _records.SendSetting();
    }

    internal override void DerivedContinueCall()
    {
        const int Returns = 4;
        if (sNetSerialID == GameServerService.Instance.PlayerIdentify)
        {
            var focus = new EventManager.StageCameraFocus { nMode = Returns, bRightNow = true };
            GenericEventManager.Instance.NotifyEvent(EventManager.ID.STAGE_CAMERA_FOCUS, focus);
            InputManager.Instance.ClearManualInput();
        }
        base.DerivedContinueCall();
    }

    public override void ClosePadAndPlayerUI()
    {
        base.ClosePadAndPlayerUI();
        if (!IsLocalPlayer) return;
        _buttons.Forget();
        InputManager.Instance.DestroyVirtualPad();
    }

    public override void PlayerPressSelect()
    {
        base.PlayerPressSelect();
        if (!CheckActStatus(Riding, -1)) _buttons.UpdateWeaponIcon();
    }

    internal override void UpdateManualShoot(bool isManual)
    {
        if (IsLocalPlayer) InputManager.Instance.ForceDisplayAnalog = isManual;
    }

    internal override bool IsVirtualButtonReloading(int id, WeaponStruct slot) => slot.BulletData is { } row && (MagazineType)row.n_MAGAZINE_TYPE switch
    {
        MagazineType.NORMAL => slot.MagazineRemain == 0,
        MagazineType.ENERGY => slot.ForceLock,
        MagazineType.MEASURE => selfBuffManager.nMeasureNow < row.n_USE_COST,
        _ => false,
    };

    public override void UpdateComboSkill(bool hasCombo, int slot, int row)
    {
        _buttons.UpdateSkillIconByBuff(slot, hasCombo ? row : -1);
        base.UpdateComboSkill(hasCombo, slot, row);
    }

    /// <summary>In a ride the buttons go on showing what that carries.</summary>
    public override void UpdateSkillIcon(WeaponStruct[] skills)
    {
        if (refRideBaseObj is not RideArmorController) _buttons.UpdateSkillIcon(skills);
    }

    internal override void SitInMachine(bool on) => _buttons.SitInMachine(on);
    public override void ForceChangeSkillIcon(int id, Sprite? picture) => _buttons.SetSkillIcon(id, picture);
    public override void ForceChangeSkillIcon(int id, string sIcon) => _buttons.SetSkillIcon(id, sIcon);

    public override bool EnterRideArmor(RideBaseObj ride)
    {
        bool boarded = base.EnterRideArmor(ride);
        _buttons.LendToRide();
        return boarded;
    }

    public override void LeaveRideArmor(RideBaseObj ride)
    {
        base.LeaveRideArmor(ride);
        // Also when he has fallen in there, and nobody steers him.
        if (CameraControl.Main is { } camera && (IsLocalPlayer || camera.Target == ride.Controller)) camera.Target = Controller;
        _buttons.TakeBack();
    }
}
