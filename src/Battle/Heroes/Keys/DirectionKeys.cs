namespace Varno.Battle;

/// <summary>What the direction keys do to a hero, by what he is doing.</summary>
public sealed class DirectionKeys(VarnoCharacter hero)
{
    /// <summary>Two taps within so many of his own ticks belong together, about a fifth of a second. They are the same on every device.</summary>
    private const int DoubleTap = 4;
    /// <summary>He takes hold of walls once a jump is nearly at its top.</summary>
    private const float NearTop = 0.8f;
    /// <summary>Holding on to a wall he notices, in pixels, when it ends.</summary>
    private const int WallReach = 2;
    /// <summary>The push off a wall that he lets go of.</summary>
    private static readonly VInt3 LettingGo = new(250, 2000, 0);

    private int _sinceTap;
    private ButtonId _lastTap = ButtonId.NONE;

    internal void PassTime() => _sinceTap++;

    private Motion Motion => hero.Motion;

    /// <summary>The stage shows or hides it for all heroes alike, also for those of other players.</summary>
    private static bool HasDashButton => InputManager.Instance.GetVirtualButton(ButtonId.DASH) is { SceneObject.IsOn: true };

    private bool IsSecondTap(ButtonId button, int setting) =>
        setting != 0 && _lastTap == button && _sinceTap <= DoubleTap;

    private void Tap(ButtonId button) => (_sinceTap, _lastTap) = (0, button);

    public void PlayerPressLeft() => PlayerPress(hero.ReverseRightAndLeft ? ButtonId.RIGHT : ButtonId.LEFT);
    public void PlayerPressRight() => PlayerPress(hero.ReverseRightAndLeft ? ButtonId.LEFT : ButtonId.RIGHT);

    private void PlayerPress(ButtonId button)
    {
        if (IsSecondTap(button, hero.PlayerSetting.DoubleTapDash) && HasDashButton) hero.Hooks.PlayerPressDashCB(button);
        Tap(button);
    }

    public void PlayerHeldLeft() => PlayerHeld(-1);
    public void PlayerHeldRight() => PlayerHeld(1);

    private void PlayerHeld(int way)
    {
        if (hero.CurMainStatus is MainStatus.HURT or MainStatus.WALLKICK || hero.CheckActStatus(MainStatus.SLASH, SubStatus.SLASH5)) return;
        PlayerHeldLeftRight(hero.ReverseRightAndLeft ? -way : way);
    }

    /// <summary>Walks or steers to the left (-1) or to the right (1), and faces that way.</summary>
    public void PlayerHeldLeftRight(int way)
    {
        bool wall = way > 0 ? hero.Controller.Collisions.right : hero.Controller.Collisions.left;
        var facing = (CharacterDirection)way;
        switch (hero.CurMainStatus)
        {
            case MainStatus.IDLE when !wall:
                if (hero.CurSubStatus != SubStatus.IDLE) hero.SetStatus(MainStatus.WALK, SubStatus.WALK);
                else if (Motion.Velocity.y <= 0) hero.SetStatus(MainStatus.WALK, SubStatus.STEP);
                if (hero.CurMainStatus == MainStatus.WALK) Walk(way);
                break;
            case MainStatus.WALK when wall: hero.SetStatus(MainStatus.IDLE, SubStatus.IDLE); break;
            case MainStatus.WALK: Walk(way); break;
            case MainStatus.DASH when hero.direction != facing: TurnDash(); break;
            case MainStatus.AIRDASH when hero.direction != facing: hero.SetStatus(MainStatus.FALL, SubStatus.FALL); break;
            case MainStatus.JUMP when hero.CurSubStatus == SubStatus.JUMP_HOVERING: hero.Hover.Aside(way); break;
            case MainStatus.JUMP:
                Motion.Velocity.x = way * Motion.CalculateMoveSpeed();
                if (hero.CurrentFrame > NearTop) hero.Hooks.PlWallStopCheckEvt(way);
                break;
            case MainStatus.FALL:
                Motion.Velocity.x = way * Motion.CalculateMoveSpeed();
                if (hero.CurSubStatus != SubStatus.FALL_SLASH) hero.Hooks.PlWallStopCheckEvt(way);
                break;
            case MainStatus.WALLGRAB:
                // From the second motion on he looks away from the wall.
                if (hero.CurSubStatus != SubStatus.WALLGRAB_BEGIN) facing = (CharacterDirection)(-way);
                if (Motion.Ground.Found || Motion.Solid_meeting(way * WallReach, 0).Found) break;
                hero.Dash.IsDash = false;
                hero.Dash.PlayerStopDashing();
                hero.SetStatus(MainStatus.FALL, SubStatus.FALL);
                break;
            case MainStatus.SKILL: return;
        }
        hero.direction = facing;
    }

    private void Walk(int way) => Motion.Velocity.x = way * (hero.CurSubStatus == SubStatus.STEP ? Motion.StepSpeed : Motion.CalculateMoveSpeed());

    private void TurnDash()
    {
        SubStatus before = hero.CurSubStatus;
        hero.Dash.PlayerStopDashing();
        hero.Dash.ResetDashChance();
        hero.Jump.Count = 0;
        if (before is SubStatus.DASH or SubStatus.DASH_SLASH1_END) hero.SetStatus(MainStatus.WALK, SubStatus.WALK);
        else if (before == SubStatus.DASH_SLASH1) hero.SetStatus(MainStatus.WALK, SubStatus.WALK_SLASH1);
    }

    public void PlayerReleaseLeftRight()
    {
        switch (hero.CurMainStatus)
        {
            case MainStatus.HURT or MainStatus.WALLKICK: break;
            case MainStatus.WALK:
                hero.SetStatus(MainStatus.IDLE, SubStatus.IDLE);
                hero.Ice.Stop();
                break;
            case MainStatus.DASH or MainStatus.AIRDASH:
                if (hero.Dash.IsByTap) hero.Dash.PlayerStopDashing();
                break;
            case MainStatus.WALLGRAB: LetGoOfWall(); break;
            case MainStatus.SKILL: break;
            default: Motion.Velocity.x = 0; break;
        }
    }

    private void LetGoOfWall()
    {
        Motion.SetSpeed(0, 0);
        int facing = (int)hero.direction;
        bool facesWall = hero.CurSubStatus is SubStatus.WALLGRAB_BEGIN or SubStatus.WALLGRAB_TURN;
        if (facesWall && hero.Keys.IsReleased(facing > 0 != hero.ReverseRightAndLeft ? ButtonId.RIGHT : ButtonId.LEFT)) facing = -facing;
        hero.direction = (CharacterDirection)facing;
        hero.Motion.AddForceField(LettingGo with { x = LettingGo.x * facing });
        hero.SetStatus(MainStatus.JUMP, SubStatus.JUMP_END);
    }

    private bool Hovers => hero.CheckActStatus(MainStatus.JUMP, SubStatus.JUMP_HOVERING);

    public void PlayerHeldUp()
    {
        if (Hovers) hero.Hover.Upright(1);
    }

    public void PlayerReleaseUp()
    {
        if (Hovers) hero.Hover.Upright(0);
    }

    public void PlayerPressDown()
    {
        if (hero.CurMainStatus == MainStatus.SKILL) return;
        if (IsSecondTap(ButtonId.DOWN, hero.PlayerSetting.DoubleTapThrough) && Motion.StandsOnLedge)
        {
            hero.Ledges.Drop();
            hero.Keys.CheckUseJumpKeyTrigger();
        }
        Tap(ButtonId.DOWN);
    }

    public void PlayerHeldDown()
    {
        if (Hovers) hero.Hover.Upright(-1);
        else if (hero.CurMainStatus is MainStatus.IDLE or MainStatus.WALK && Motion.IsInGround)
        {
            hero.SetStatus(MainStatus.CROUCH, SubStatus.CROUCH);
            Motion.Velocity.x = 0;
        }
    }

    public void PlayerReleaseDown()
    {
        if (Hovers) hero.Hover.Upright(0);
        else if (hero.CurMainStatus == MainStatus.CROUCH) hero.SetStatus(MainStatus.IDLE, SubStatus.CROUCH_UP);
    }
}
