namespace Varno.Battle;

/// <summary>Lines of a hero's voice sheet.</summary>
public enum Voice { HURT1 = 1, START1 = 3, LOSE1 = 5, SKILL1 = 8, SKILL2, SKILL3, JUMP1 = 12, PINCH1 = 20, PINCH2, PINCH3, ATTACK1 = 25 }

/// <summary>Lines of the sheet of his steps and jumps.</summary>
public enum CharaSE { JUMP = 1, JUMPHIGH, CHAKUCHI, DASH, DASHEND, KABEPETA, KABEKERI, TELEPORTIN, TELEPORTOUT, STEP }

/// <summary>Lines that all fighters share.</summary>
internal enum BattleCue { Die = 6, Revive = 7, Switch = 9, ChipOn = 202, ChipOff }

/// <summary>What is heard of a hero: his voice, his steps, and sounds that follow what he does.</summary>
public sealed class HeroSounds(VarnoCharacter hero)
{
    private const string Battle = "BattleSE";

    private SoundEmitter? _source;
    private List<VarnoZorRelay.CharacterParam> _byStatus = [];
    private bool _slides, _hovers;
    /// <summary>What is heard a while after a skill has begun.</summary>
    private Routine? _later;
    private int _petCame = -1, _petGone = -1;
    private string _petCue = "";
    private (string Cue, int Tick) _shot = ("", -1);

    /// <summary>His cue sheets.</summary>
    public string VoiceID = "", CharaSEID = "", SkillSEID = "";
    /// <summary>Sounds of his own for arriving, charged shots and pets.</summary>
    public VarnoZorRelay.CharacterParam? TeleportParam, ChargeShotParam, CallPetParam;

    /// <summary>Where he is heard.</summary>
    public SoundEmitter SoundSource
    {
        get
        {
            if (EngineObject.Exists(_source)) return _source;
            if ((_source = hero.SceneObject.Get<SoundEmitter>()) is not null) return _source;
            _source = hero.SceneObject.Add<SoundEmitter>();
            _source.Initial(VarnoSSType.PVP1);
            return _source;
        }
    }

    internal void NameSheets(CHARACTER_TABLE row) =>
        (VoiceID, CharaSEID, SkillSEID) = (AudioLib.GetVoice(row), AudioLib.GetCharaSE(row), AudioLib.GetSkillSE(row));

    /// <summary>Finds the sounds that belong to a hero's own class.</summary>
    internal void TakeRelay(string controller)
    {
        VarnoZorRelayManager all = VarnoZorRelayManager.Instance;
        _byStatus = all.GetCharacterUpdateParam(controller);
        (TeleportParam, ChargeShotParam) = (all.GetCharacterTeleportParam(controller), all.GetCharacterChargeShotParam(controller));
        CallPetParam = all.GetCharacterCallPetParam(controller);
    }

    public void PlayVoice(Voice cue) => PlaySE(VoiceID, (int)cue);
    public void PlayCharaSE(CharaSE cue) => PlaySE(CharaSEID, (int)cue);
    internal void PlayBattleSE(BattleCue cue) => PlaySE(Battle, (int)cue);
    public void PlaySE(string sheet, int cue) => SoundSource.PlaySE(sheet, cue);

    /// <summary>
    /// A companion comes: what calls it is heard, or else what its hero's companions have in common. Several at once are heard once; only a sound of one's own is never lost to another's.
    /// </summary>
    internal void CallPet(SKILL_TABLE? call)
    {
        bool isFirst = _petCame != GameLogicUpdateManager.GameFrame;
        if (VarnoTableHelper.Instance.ParseSE(call?.s_USE_SE) is [{ Length: > 0 } own, var name, ..] && (isFirst || name != _petCue)) Play(own, name);
        // Whoever comes along in silence leaves the sound to the other one.
        else if (isFirst && CallPetParam?.PetSE is [var sheet, var cue]) Play(sheet, cue, CallPetParam.Delay);

        void Play(string sheet, string cue, float delay = 0)
        {
            (_petCame, _petCue) = (GameLogicUpdateManager.GameFrame, cue);
            hero.PlaySE(sheet, cue, delay);
        }
    }

    /// <summary>What leaves him in the same moment and sounds the same is heard once.</summary>
    internal bool IsNew(string shot)
    {
        (string, int) now = (shot, GameLogicUpdateManager.GameFrame);
        if (now == _shot) return false;
        _shot = now;
        return true;
    }

    /// <summary>A companion goes with a sound, a sheet and a cue. Several at once are heard once.</summary>
    internal void LosePet(string sound)
    {
        if (_petGone == GameLogicUpdateManager.GameFrame || sound.Split(',') is not [var sheet, var cue]) return;
        _petGone = GameLogicUpdateManager.GameFrame;
        hero.PlaySE(sheet, cue);
    }

    /// <summary>Plays what belongs to the present status.</summary>
    internal void Follow()
    {
        foreach (VarnoZorRelay.CharacterParam sound in _byStatus)
        {
            if (sound.MainStatus != hero.CurMainStatus || sound.SubStatus != hero.CurSubStatus) continue;
            string? sheet = sound.AudioType switch { VarnoZorRelay.AudioType.VOICE => VoiceID, VarnoZorRelay.AudioType.SKILL => SkillSEID, VarnoZorRelay.AudioType.CHARACTER => CharaSEID, _ => null };
            // Companions are heard when they come.
            if (sheet is null) continue;
            if (sound.Delay > 0) _later = hero.StartRoutine(PlayLater(sheet, sound.CueName ?? "", sound.Delay));
            else hero.PlaySE(sheet, sound.CueName ?? "");
        }
        Slide(hero.CheckActStatus(MainStatus.WALLGRAB, SubStatus.WALLGRAB_END) && hero.Motion.WallSlideGravity != 0);
        Hover(hero.CheckActStatus(MainStatus.JUMP, SubStatus.JUMP_HOVERING));
    }

    private IEnumerator<Wait?> PlayLater(string sheet, string cue, float delay)
    {
        yield return Wait.Seconds(delay);
        hero.PlaySE(sheet, cue);
    }

    /// <summary>Somebody has taken him out of his skill: what was still to be heard of it isn't.</summary>
    internal void BreakOff() => hero.StopRoutine(_later);

    private void Slide(bool on) => Loop(ref _slides, on, "bt_wall_slide_lp", "bt_wall_slide_stop");
    private void Hover(bool on) => Loop(ref _hovers, on, "bt_hover_lp", "bt_hover_stop");

    private void Loop(ref bool plays, bool on, string begins, string ends)
    {
        if (on == plays) return;
        plays = on;
        hero.PlaySE(Battle, on ? begins : ends);
    }

    internal void StopAllLoopSE()
    {
        hero.Charge.StopCharge(-1);
        Slide(false);
        Hover(false);
    }
}
