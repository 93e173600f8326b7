
namespace Varno.Battle;

/// <summary>The pause of a fight: what the stage asks for, volumes, how it is played, and the way out.</summary>
public sealed class BattleSettingUI : VarnoUIBase
{
    private const int VoiceSample = 25;

    [Bound] private readonly SceneObject[] imgClear = null!;
    [Bound] private readonly Text[] textClear = null!;
    [Bound] private readonly Slider sliderSound = null!, sliderBgm = null!, sliderVse = null!, sliderUITrans = null!;
    [Bound] private readonly Text textTitle = null!, textSoundVol = null!, textBgmVol = null!, textVseVol = null!, textUITrans = null!;
    [Bound] private readonly Toggle toggleDmg = null!, toggleHp = null!, toggleJump = null!, toggleCharge = null!, toggleAimAuto = null!, toggleAimLine = null!,
        toggleAimManual = null!, toggleDoubleTapThrough = null!, toggleDoubleTapDash = null!, toggleButtonTip = null!;

    /// <summary>A switch of the record: 0 or 1.</summary>
    private delegate ref int Option(Setting setting);

    private readonly List<Action> _controls = [];
    private CommonUI? _asksToLeave;

    /// <summary>The player has said that he leaves the stage.</summary>
    public static bool Quit { get; private set; }

    private static Setting Now => VarnoPlayerLocalData.Instance.SaveData.Setting;

    static BattleSettingUI() => Statics.OnReset(() => Quit = false);

    protected override void OnStarted()
    {
        base.OnStarted();
        Quit = false;
        // With others, and against the clock, the fight goes on behind the page.
        textTitle.Value = Texts.GetStr(BattleInfoUI.Instance is { WaitsForPages: true } ? "SETTING_PAUSE" : "SETTING_TITLE");
        Follow(sliderSound, textSoundVol, AudioChannelType.Sound);
        Follow(sliderBgm, textBgmVol, AudioChannelType.BGM);
        Follow(sliderVse, textVseVol, AudioChannelType.Voice);
        Follow(sliderUITrans, textUITrans, static () => Now.UITrans, clear => UIManager.Instance.JoystickPanelParent.SceneObject.GetOrAdd<CanvasGroup>().Alpha = 1 - (Now.UITrans = clear));
        Follow(toggleDmg, static s => ref s.DmgVisible);
        Follow(toggleHp, static s => ref s.HpVisible);
        Follow(toggleJump, static s => ref s.JumpClassic);
        Follow(toggleCharge, static s => ref s.AutoCharge);
        Follow(toggleAimAuto, static s => ref s.AutoAim);
        Follow(toggleAimLine, static s => ref s.AimLine);
        Follow(toggleAimManual, static s => ref s.AimManual);
        Follow(toggleDoubleTapThrough, static s => ref s.DoubleTapThrough);
        Follow(toggleDoubleTapDash, static s => ref s.DoubleTapDash);
        Follow(toggleButtonTip, static s => ref s.ButtonTip);
        toggleButtonTip.Changed.Add(on => InputManager.Instance.VirtualPadSystem?.EnableButtonTips(on));
        Show();
        ShowGoals();
        // The player hears how loud it is now, and his hero says it himself.
        sliderSound.SceneObject.Add<Release>().Ended = sliderUITrans.SceneObject.Add<Release>().Ended = static () => PlayUISE(SystemSE.SELECT);
        sliderVse.SceneObject.Add<Release>().Ended = static () =>
        {
            if (StageUpdate.GetMainPlayerVC()?.CharacterData is { } hero) AudioManager.Instance.Play(AudioLib.GetVoice(hero), VoiceSample);
        };
    }

    /// <summary>Tells when the player lets go of a slider.</summary>
    private sealed class Release : Component, IPointerDown, IPointerUp
    {
        public Action? Ended;

        public void OnPointerDown(PointerEvent e) { }
        public void OnPointerUp(PointerEvent e) => Ended?.Invoke();
    }

    private void ShowGoals()
    {
        int id = StageHelper.Instance.nLastStageID;
        string[] goals = Data.STAGE_TABLE_DICT.TryGetValue(id, out STAGE_TABLE? stage) ? StageHelper.Instance.GetStageClearMsg(stage) : ["", "", ""];
        int stars = PlayerNetManager.Instance.dicStage.GetValueOrDefault(id)?.netStageInfo?.Star ?? 0;
        for (int i = 0; i < textClear.Length; i++)
        {
            (textClear[i].Value, imgClear[i].IsOn) = (goals[i], (stars & 1 << i) != 0);
            textClear[i].Transform.Parent!.SceneObject.IsOn = goals[i] != "";
        }
    }

    private void Show()
    {
        foreach (Action control in _controls) control();
    }

    /// <summary>What is silent stands at 0, and keeps its volume until the player moves it.</summary>
    private void Follow(Slider slider, Text shown, AudioChannelType channel) => Follow(slider, shown, () => AudioManager.GetVol(channel), volume => AudioManager.Instance.Turn(channel, volume));

    private void Follow(Slider slider, Text shown, Func<float> now, Action<float> keep)
    {
        slider.Value = now();
        slider.Changed.Add(value =>
        {
            keep(value);
            Write();
        });
        _controls.Add(() =>
        {
            slider.Value = now();
            Write();
        });

        void Write() => shown.Value = ((int)MathF.Round(now() * 100)).Percent();
    }

    private void Follow(Toggle toggle, Option option)
    {
        toggle.Changed.Add(on => option(Now) = on ? 1 : 0);
        _controls.Add(() => toggle.IsOn = option(Now) != 0);
    }

    public void OnClickSetDefault()
    {
        VarnoPlayerLocalData.SetBattleSettingDefault(Now);
        AudioManager.Instance.ApplyVolumes();
        Show();
    }

    public void OnClickSetController() => UI.Open(ControlScreens.Pad);

    /// <summary>The gamepad's button that has stopped the fight presses nothing here: it lets it go on.</summary>
    public override bool TakesArrows => !InputManager.IsPadPressed(ButtonId.START);

    public override void DoJoystickEvent()
    {
        if (InputManager.IsStartPressed() || InputManager.IsPadBackPressed()) OnClickCloseBtn();
        else base.DoJoystickEvent();
    }

    /// <summary>What the player has chosen counts at once, for everybody in the fight.</summary>
    public override void OnClickCloseBtn()
    {
        if (IsLock) return;
        // The fight may have ended behind the page: then nobody is asked any more whether he leaves it.
        if (!Quit) _asksToLeave?.CloseWhenOpen();
        // Nor does he arrange buttons before the result.
        UI.Find(ControlScreens.Pad)?.LeaveWhenOpen();
        VarnoPlayerLocalData.Instance.Save();
        if (!Quit) GenericEventManager.Instance.NotifyEvent(EventManager.ID.UPDATE_SETTING);
        base.OnClickCloseBtn();
    }

    public void OnClickQuit() => VarnoGameManager.Instance.AskToLeaveStage(() =>
    {
        Quit = true;
        OnClickCloseBtn();
    }, null, counts: BattleInfoUI.Instance is { TakesShares: true }, asked: box => _asksToLeave = box);
}
