namespace Varno.Battle;

/// <summary>How a hero comes into a stage by a beam, shows that he has won, and leaves.</summary>
public sealed class Exit(VarnoCharacter hero)
{
    /// <summary>How far he is on his way out.</summary>
    private enum Phase { Posed, Plays, Beams, Gone, Done }

    /// <summary>The part of the motion after which the light gathers around him: it takes him up as he leaves the ground.</summary>
    private const float LightGathers = 0.7f;
    /// <summary>No sound holds him longer, in seconds.</summary>
    private const float LongestSound = 3;

    private Phase _phase;
    private bool _isFresh;
    private Callback? _won;

    /// <summary>The win pose was shown, so he leaves another way.</summary>
    public bool HasWon { get; private set; }
    /// <summary>He is on his way up.</summary>
    public bool IsLeaving => _phase == Phase.Beams;
    /// <summary>He has left.</summary>
    public bool IsTeleportOut { get; private set; }

    internal void Come()
    {
        (hero.IsTeleporting, IsTeleportOut, hero.Controller.Collider2D.ComponentEnabled) = (true, false, true);
        hero.Meshes.Forget();
        hero.StartRoutine(hero.Death.ComeByBeam(Appear));
    }

    private void Appear()
    {
        hero.CharacterMaterials?.Appear();
        // What he holds takes as long.
        hero.Meshes.EnableWeaponMesh(hero.Slots.Weapon, time: hero.CharacterMaterials?.DissolveTime ?? 0);
        if (!hero.CheckHurtAction())
        {
            if (hero.objInfoBar is { } bar) hero.HurtActions += bar.HurtCB;
            BattleInfoUI.Instance?.AddVarnoCharacter(hero);
        }
        hero.IsTeleporting = false;
    }

    private void PutAwayWeapons()
    {
        hero.Charge.StopCharge(0);
        hero.Slots.Weapon.ChipEfx?.ActiveChipSkill(false, true);
        hero.Meshes.DisableCurrentWeapon();
        // What he brings along has its place in his usual hand.
        hero.Animator.SetAnimatorEquip(WeaponType.Dummy);
    }

    internal void Pose()
    {
        PutAwayWeapons();
        if (hero.CharacterData is { n_WEAPON_OUT: not -1 and var skill }) hero.Meshes.DisableWeaponMesh(hero.PlayerSkills[skill]);
        (_phase, hero.IsTeleporting) = (Phase.Posed, true);
        hero.SetStatus(MainStatus.TELEPORT_OUT, SubStatus.TELEPORT_POSE);
    }

    internal void Win(Callback? done)
    {
        PutAwayWeapons();
        if (hero.CharacterData is { n_WEAPON_OUT: not -1 and var skill }) hero.Meshes.EnableWeaponMesh(hero.PlayerSkills[skill], null);
        hero.SetStatus(MainStatus.TELEPORT_OUT, SubStatus.WIN_POSE);
        _won = done;
    }

    internal void BeginPose(bool wins)
    {
        _isFresh = true;
        HasWon |= wins;
    }

    /// <summary>The first end is that of the motion before.</summary>
    internal void EndPose(bool wins)
    {
        if (_isFresh) _isFresh = false;
        else if (wins)
        {
            (Callback? won, _won) = (_won, null);
            won?.Invoke();
        }
    }

    /// <summary>One tick of his way out.</summary>
    internal void GoOn()
    {
        // Until the new motion is shown, the old one counts.
        if (hero.CurSubStatus != SubStatus.TELEPORT_POSE || hero.LastSetAnimateFrame > hero.Animator.LastUpdateFrame) return;
        switch (_phase)
        {
            case Phase.Posed: _phase = Phase.Plays; break;
            case Phase.Plays when hero.CurrentFrame >= LightGathers:
                hero.RemovePlayerObjInfoBar();
                hero.TeleportOut();
                break;
            case Phase.Beams when !hero.IsTeleporting: _phase = Phase.Gone; break;
            case Phase.Gone when hero.CurrentFrame >= 1: _phase = Phase.Done; break;
        }
    }

    internal IEnumerator<Wait?> Leave()
    {
        hero.IsTeleporting = true;
        Playback sound = hero.Sounds.SoundSource.PlaySE(hero.Sounds.CharaSEID, (int)CharaSE.TELEPORTOUT);
        hero.CharacterMaterials?.Disappear();
        FxManager.Instance.Play(hero.Looks.TeleportOutFx, hero.Transform.Position, Quaternion.Identity);
        _phase = Phase.Beams;
        hero.Meshes.DisableCurrentWeapon();
        hero.NullHurtAction();
        // A sound goes on in a pause, and the battle doesn't.
        for (double left = Math.Min(LongestSound, sound.Length); left > 0; left -= StageUpdate.Passed)
            yield return CoroutineDefine._waitForEndOfFrame;
        (hero.IsTeleporting, IsTeleportOut, hero.Controller.Collider2D.ComponentEnabled) = (false, true, false);
        // Nobody fights a guest of the story who has left.
        if (hero.bIsNpcCpy) hero.PlayerDead(true);
    }
}
