using System.Globalization;

namespace Varno.Content.Mobs;

/// <summary>A drawer that goes where it has been told, from wall to wall. It carries whoever stands on it and crushes whoever has no way out.</summary>
public class DrawerOx : PhasedEnemy
{
    private enum MainStatus { Push }

    private const int Falls = 16;

    /// <summary>Something heavy that moves gets here.</summary>
    [Part("Wall")] private readonly SolidPart _wall = null!;

    private readonly Queue<(int Way, int Speed)> _orders = [];
    private bool _isDone, _isSilent;

    /// <summary>What it does as long as the stage says nothing, again and again: pairs of a way (1 down, 2 up, 4 left, 8 right, 16 falls) and thousandths a second.</summary>
    [TemplateField] public string Habit = "";
    /// <summary>Shots hurt it. No other one can be hurt by anything.</summary>
    [TemplateField] public bool CanBreak;

    public DrawerOx() => AimPoint = new(0, 0.9f, 0);

    protected override void OnSpawned()
    {
        _wall.Crush = EnemyData!.n_SKILL_1;
        (AllowAutoAim, Motion.IgnoreGravity, Motion.IgnoreGlobalVelocity, _isDone, _isSilent) = (CanBreak, true, true, Habit.Length > 0, true);
        _orders.Clear();
        Go(MainStatus.Push);
    }

    protected override void Statuses() => On(MainStatus.Push, "idle_loop").Each(Push);

    private void Push()
    {
        (VInt3 way, Controller2D.CollisionInfo met) = (Motion.Velocity, Controller.Collisions);
        if (!_isDone && !(way.x < 0 && met.left || way.x > 0 && met.right || way.y > 0 && met.above || way.y < 0 && met.below && Motion.IgnoreGravity)) return;
        if (_orders.Count == 0) Read(Habit);
        _isDone = false;
        Motion.Velocity = VInt3.zero;
        // It sets out without a sound, and bumps where that ends.
        if (!_isSilent) PlaySE("EnemySE", "em043_bump");
        _isSilent = !_isSilent;
        if (!_orders.TryDequeue(out (int Way, int Speed) next)) return;
        Motion.IgnoreGravity = next.Way != Falls;
        Motion.Velocity = next.Way switch { 1 => new(0, -next.Speed, 0), 2 => new(0, next.Speed, 0), 4 => new(-next.Speed, 0, 0), 8 => new(next.Speed, 0, 0), _ => VInt3.zero };
    }

    /// <summary>The stage's script tells where to go next. What is no list of numbers is dropped whole.</summary>
    public override void UpdateStatus(int nSet, string smsg, Callback? tCB)
    {
        Read(smsg);
        _isDone = true;
    }

    private void Read(string text)
    {
        string[] parts = text.Split(',');
        var numbers = new int[parts.Length];
        for (int i = 0; i < parts.Length; i++)
            if (!int.TryParse(parts[i], CultureInfo.InvariantCulture, out numbers[i])) return;
        for (int i = 0; i + 1 < numbers.Length; i += 2) _orders.Enqueue((numbers[i], numbers[i + 1]));
    }

    /// <summary>Two of them turn back when they meet.</summary>
    public override bool CanBeCrushed => false;

    public override int Hurt(HurtPassParam hit) => Hp < 1 || CanBreak ? base.Hurt(hit) : Hp;
}
