using System.Globalization;

namespace Varno.Battle;

/// <summary>The pause of a fight: what the stage asks for, the volumes, and the way out.</summary>
public sealed class BattleSettingUI : VarnoUIBase
{
    [Bound] private readonly SceneObject[] imgClear = null!;
    [Bound] private readonly Text[] textClear = null!;
    [Bound] private readonly Slider sliderSound = null!, sliderBgm = null!, sliderVse = null!;
    [Bound] private readonly Text textSoundVol = null!, textBgmVol = null!, textVseVol = null!;

    /// <summary>The player has said that he leaves the stage.</summary>
    public static bool Quit { get; private set; }

    private static Setting Now => VarnoPlayerLocalData.Instance.SaveData.Setting;

    static BattleSettingUI() => Statics.OnReset(() => Quit = false);

    protected override void OnStarted()
    {
        base.OnStarted();
        Quit = false;
        Follow(sliderSound, textSoundVol, Now.SoundVol, AudioChannelType.Sound, volume => Now.SoundVol = volume);
        Follow(sliderBgm, textBgmVol, Now.BgmVol, AudioChannelType.BGM, volume => Now.BgmVol = volume);
        Follow(sliderVse, textVseVol, Now.VseVol, AudioChannelType.Voice, volume => Now.VseVol = volume);
        int id = StageHelper.Instance.nLastStageID;
        string[] goals = VarnoDataManager.Instance.STAGE_TABLE_DICT.TryGetValue(id, out STAGE_TABLE? stage) ? StageHelper.Instance.GetStageClearMsg(stage) : ["", "", ""];
        int stars = PlayerNetManager.Instance.dicStage.GetValueOrDefault(id)?.netStageInfo?.Star ?? 0;
        for (int i = 0; i < textClear.Length; i++) (textClear[i].Value, imgClear[i].IsOn) = (goals[i], (stars & 1 << i) != 0);
    }

    private static void Follow(Slider slider, Text shown, float volume, AudioChannelType channel, Action<float> keep)
    {
        slider.Value = volume;
        Show(volume);
        slider.Changed.Add(value =>
        {
            keep(value);
            Show(value);
            AudioManager.Instance.SetVol(channel, value);
        });

        void Show(float value) => shown.Value = (value * 100).ToString("0\\%", CultureInfo.InvariantCulture);
    }

    public override void OnClickCloseBtn()
    {
        VarnoPlayerLocalData.Instance.Save();
        base.OnClickCloseBtn();
    }

    public void OnClickQuit() => VarnoGameManager.Instance.ShowCommonMsg("BATTLE_LEAVE_MSG", () =>
    {
        Quit = true;
        OnClickCloseBtn();
    }, null);
}
