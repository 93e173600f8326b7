namespace Varno.Battle;

// How a boss goes. At the end of his death he does one of these: Explode, Vanish, Depart or LieDown.
public abstract partial class BossController
{
    private static readonly int Trembles = NameHash.Of("hurt_loop");
    /// <summary>So much room he needs below the picture's upper edge, and heroes on the floor above the lower one.</summary>
    private const float Tall = 4, Stands = 0.6f;

    /// <summary>The player has won here before, or is at the hard form. Some end otherwise then, for everybody as for the host.</summary>
    protected static bool WasBeaten => ScriptCommands.WasCleared();

    /// <summary>His end takes its time, and the stage waits for it.</summary>
    public override void DeadBehavior(HurtPassParam hit)
    {
        if (_falls) return;
        _falls = true;
        // Whoever comes back may hear of it while his game still stands: he would stay frozen.
        LockAnimator(false);
        SetStun(false, true);
        // A friend's last blow may come when he has just gone here.
        if (IsAway) Look?.AppearX();
        IsAway = false;
        AllowAutoAim = false;
        bool hasFlown = IsFlying;
        ComeIn();
        ReleaseAll();
        if (_takesAll = IsBoss)
        {
            EndShots();
            CallItsEvent();
            if (ExplodeSE is [{ Length: > 0 } sheet, var cue, ..]) PlaySE(sheet, cue);
            StageUpdate.SlowStage(0.1f, 0.3f);
        }
        _shown?.Invoke();
        _shown = null;
        Activate = true;
        Go(_death, 0);
        // Who stays in the air has nothing to sit down on.
        if (Motion.IgnoreGravity && (hasFlown || _rested is { Floats: false })) Animator?.Play(Trembles, 0, 0);
    }

    /// <summary>Whoever flies through walls may be beaten behind one, or below the floor, and whoever leaps above all that the picture can show together with the heroes. Everybody sees him fall.</summary>
    private void ComeIn()
    {
        // What passes below whoever flies is no ground.
        if (IsFlying) Controller.Collisions.Reset();
        Vector3 place = IsFlying ? new(Inside(NowPos.X), MathF.Max(NowPos.Y, Room.Min.Y), 0) : NowPos;
        // The picture doesn't rise to his helpers.
        float top = IsBoss ? MathF.Min(Arena.Picture.Max.Y, Room.Min.Y - Stands + 2 * StageHelper.Instance.fCameraHHalf) : Arena.Picture.Max.Y;
        if (!Grounded) place.Y = MathF.Min(place.Y, top - Tall);
        IsFlying = false;
        if (place != NowPos) Controller.SetLogicPosition(new VInt3(place));
    }

    /// <summary>With him go all whom he has called, and what they have shot. That waits for the next tick, since one of them may still be feeling the last blow.</summary>
    private void TakeAll()
    {
        _takesAll = false;
        DestroyAllSpawnedMob(withShots: true);
    }

    /// <summary>The last blast: the screen turns white, and when it clears he is gone. Helpers go without it, since the fight goes on.</summary>
    protected void Vanish()
    {
        if (IsBoss && BattleInfoUI.Instance is { } hud) hud.ShowExplodeBG(SceneObject, VarnoBattleUtility.GlobalInvincible);
        else
        {
            SetActive(false);
            DeadPlayCompleted = true;
        }
    }

    /// <summary>For those who just burst: blasts all over him, a great one, and he is gone. While he fights on, his helpers go like any other foe.</summary>
    protected void Explode()
    {
        if (IsBoss)
        {
            StartRoutine(BossDeath.Show(this, Vanish));
            return;
        }
        DeadPlayCompleted = true;
        base.DeadBehavior(new());
    }

    /// <summary>A quiet end: he just goes, without a blast and without white light.</summary>
    protected void Depart()
    {
        SetActive(false);
        EndQuietly();
    }

    /// <summary>A quiet end: he stays where he has fallen until the stage is over or the next one comes.</summary>
    protected void LieDown()
    {
        Stop();
        Motion.IgnoreGravity = true;
        TakePart(false);
        if (IsBoss) Fight.Now.Fallen.Add(this);
        EndQuietly();
    }

    /// <summary>Who is beaten in the air stays there until he bursts.</summary>
    protected void StayThere() => (Motion.Velocity, Motion.IgnoreGravity) = (VInt3.zero, !Grounded && NowPos.Y > Room.Min.Y + OnFloor);

    private void EndQuietly()
    {
        DeadPlayCompleted = true;
        // The white light would do so, too: the stage goes on.
        if (IsBoss && (StageUpdate.Running?.bIsHaveEventStageEnd == true || !VarnoBattleUtility.GlobalInvincible)) BattleInfoUI.Instance?.SwitchOptionBtn(true, 0);
    }

    /// <summary>Nobody fights over somebody who lies there.</summary>
    private static void ClearFallen()
    {
        foreach (EnemyControllerBase fallen in Fight.Now.Fallen.ToArray()) fallen.BackToPool();
    }
}
