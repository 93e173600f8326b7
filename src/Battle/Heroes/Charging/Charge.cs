using static Varno.Battle.HumanBase.AnimateId;

namespace Varno.Battle;

/// <summary>Charged shots: the longer a skill charges, the stronger is the shot that is let go. The clock of a skill runs in its slot.</summary>
public sealed class Charge(VarnoCharacter hero)
{
    /// <summary>His body glows from the first level on, for 4 of 6 ticks.</summary>
    private const float Glow = 1;
    private const int GlowRound = 6, GlowTicks = 4, Strongest = 3;

    private readonly ChargeDisplay[] _displays = [new(hero), new(hero)];
    private bool _glows;
    private int _acted;

    /// <summary>In a scene he looks and sounds as if he had charged his first skill so far; 0 ends that.</summary>
    internal void Act(int level) => _acted = level;

    /// <summary>Gives a skill looks and sounds of its own.</summary>
    public void Dress(int slot, ChargeSounds sounds, ChargeData data) => (_displays[slot].Sounds, _displays[slot].Data) = (sounds, data);

    /// <summary>The charge looks like what the player has chosen, not like the hero. To be said in <see cref="CharacterControlBase.SlotsReady"/>.</summary>
    public void Look(int slot, ChargeData look) => _displays[slot].Data = look;

    /// <summary>Readies what a skill shows that can be charged.</summary>
    internal void Prepare()
    {
        for (int i = 0; i < hero.PlayerSkills.Length; i++)
        {
            if (hero.PlayerSkills[i].ChargeTime.Length < 2) continue;
            // The list of sounds may know better than his class.
            if (hero.Sounds.ChargeShotParam is { } relay && (hero.IsLocalPlayer ? relay.ChargeSE_localPlayer : relay.ChargeSE_otherPlayer) is { } cues && cues.Length > 3 * i + 2)
                _displays[i].Sounds = (_displays[i].Sounds ?? new("", "", "")) with { Sheet = cues[3 * i], Loop = cues[3 * i + 1], Stop = cues[3 * i + 2] };
            // Not every sheet comes with his voice.
            StageResManager.LoadSE(_displays[i].Sounds?.Sheet);
            _displays[i].Prepare();
        }
    }

    /// <summary>Once a tick: how far each skill has come.</summary>
    internal void Tick()
    {
        foreach (WeaponStruct skill in hero.PlayerSkills) skill.ChargeLevel = skill.ChargeTimer.IsStarted() ? (sbyte)LevelAt(skill, skill.ChargeTimer.GetMillisecond()) : (sbyte)0;
    }

    private static int LevelAt(WeaponStruct skill, float time)
    {
        int level = 0;
        for (int i = 1; i < Math.Min(skill.ChargeTime.Length, Strongest + 1); i++)
        {
            if (time < skill.ChargeTime[i]) break;
            level = i;
        }
        return level;
    }

    /// <summary>Shows it, once a frame.</summary>
    internal void Show()
    {
        if (hero.Hp < 1 || BattleInfoUI.Instance is { IsPlayClearBgm: true })
        {
            StopCharge(-1);
            return;
        }
        bool glows = false;
        for (int i = 0; i < Math.Min(hero.PlayerSkills.Length, _displays.Length); i++)
        {
            WeaponStruct skill = hero.PlayerSkills[i];
            bool acts = i == 0 && _acted > 0;
            // Nobody hums while others talk. He has his charge again afterwards.
            if ((StageSyncManager.HoldsPlayers || !skill.ChargeTimer.IsStarted()) && !acts)
            {
                _displays[i].End();
                continue;
            }
            float time = acts ? GameLogicUpdateManager.GameFrame * GameLogicUpdateManager.m_fFrameLenMS : skill.ChargeTimer.GetMillisecond();
            int level = acts ? _acted : LevelAt(skill, time);
            _displays[i].Show(level);
            glows |= level > 0 && (int)(time / GameLogicUpdateManager.m_fFrameLenMS) % GlowRound < GlowTicks;
        }
        Shine(glows);
    }

    private void Shine(bool on)
    {
        if (on == _glows || hero.CurMainStatus == MainStatus.TELEPORT_IN) return;
        _glows = on;
        if (on) hero.CharacterMaterials?.UpdateMask(0, Glow);
        else hero.CharacterMaterials?.RecoverOriginalMaskSetting();
    }

    /// <summary>Lets a skill's charge go; -1 stands for all.</summary>
    public void StopCharge(int slot)
    {
        for (int i = 0; i < Math.Min(hero.PlayerSkills.Length, _displays.Length); i++)
        {
            if (slot != -1 && slot != i) continue;
            hero.PlayerSkills[i].ChargeTimer.TimerStop();
            _displays[i].End();
        }
        if (!Array.Exists(_displays, static d => d.IsOn)) Shine(false);
    }

    /// <summary>Ends a charge with its shot; below the first level there is none.</summary>
    public void ShootChargeBuster(int slot, Voice voice)
    {
        StopCharge(slot);
        WeaponStruct skill = hero.PlayerSkills[slot];
        if (skill.ChargeLevel < 1) return;
        hero.Hooks.PlayVoiceCB(voice);
        hero.Shots.FireSlot(skill, true, slot, skill.ChargeLevel, null);
        if (skill.weaponStatus is { } status) hero.Passives.Use(slot, status, skill.Muzzle);
    }

    /// <summary>Ends the pose of a charged shot.</summary>
    public void CancelBusterChargeAtk()
    {
        hero.ShootLevel = 0;
        HumanBase.AnimateId pose = hero.IsInGround() ? ANI_STAND : ANI_FALL;
        hero.ForceSetAnimateId(pose);
        hero.Animator.PlayAnimation(pose, hero.CurrentFrame);
    }
}
