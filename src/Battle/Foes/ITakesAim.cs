namespace Varno.Battle;

/// <summary>A helper that strikes where its Warden points.</summary>
public interface ITakesAim
{
    void SetAtkPos(Vector3 atkpos);
}
