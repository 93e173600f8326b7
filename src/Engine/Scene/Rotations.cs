using System.Numerics;

namespace Varno.Engine;

/// <summary>Rotations in degrees. x points right, y up, z into the screen; Euler angles turn about z first, then x, then y.</summary>
public static class Rotations
{
    private const float ToRadians = MathF.PI / 180;

    /// <summary>From Euler angles in degrees.</summary>
    public static Quaternion Euler(float x, float y, float z)
    {
        // Written out, because walls that stage files turn must stand alike for all peers.
        (float sx, float cx) = SteadyMath.SinCos(x * (ToRadians / 2));
        (float sy, float cy) = SteadyMath.SinCos(y * (ToRadians / 2));
        (float sz, float cz) = SteadyMath.SinCos(z * (ToRadians / 2));
        return new(cy * sx * cz + sy * cx * sz, sy * cx * cz - cy * sx * sz, cy * cx * sz - sy * sx * cz, cy * cx * cz + sy * sx * sz);
    }

    /// <inheritdoc cref="Euler(float, float, float)"/>
    public static Quaternion Euler(Vector3 degrees) => Euler(degrees.X, degrees.Y, degrees.Z);

    /// <summary>The Euler angles of a rotation, each from 0 up to 360.</summary>
    public static Vector3 ToEuler(Quaternion q)
    {
        float sinX = 2 * (q.W * q.X - q.Y * q.Z);
        float x, y, z;
        if (MathF.Abs(sinX) > 0.999999f)
        {
            // Looking straight up or down: only the sum of the other two turns is known; give it to y.
            x = MathF.CopySign(MathF.PI / 2, sinX);
            y = MathF.Atan2(-2 * (q.X * q.Z - q.W * q.Y), 1 - 2 * (q.Y * q.Y + q.Z * q.Z));
            z = 0;
        }
        else
        {
            x = MathF.Asin(sinX);
            y = MathF.Atan2(2 * (q.X * q.Z + q.W * q.Y), 1 - 2 * (q.X * q.X + q.Y * q.Y));
            z = MathF.Atan2(2 * (q.X * q.Y + q.W * q.Z), 1 - 2 * (q.X * q.X + q.Z * q.Z));
        }
        return new(Turn(x), Turn(y), Turn(z));

        static float Turn(float radians)
        {
            float degrees = radians / ToRadians;
            if (MathF.Abs(degrees) < 1e-4f) return 0;
            return degrees < 0 ? degrees + 360 : degrees;
        }
    }

    /// <summary>A turn about an axis.</summary>
    public static Quaternion About(Vector3 axis, float degrees) =>
        axis.LengthSquared() < 1e-12f ? Quaternion.Identity : Quaternion.CreateFromAxisAngle(Vector3.Normalize(axis), degrees * ToRadians);

    /// <summary>The shortest turn that takes one direction to another.</summary>
    public static Quaternion FromTo(Vector3 from, Vector3 to)
    {
        if (from.LengthSquared() < 1e-12f || to.LengthSquared() < 1e-12f) return Quaternion.Identity;
        from = Vector3.Normalize(from);
        to = Vector3.Normalize(to);
        float dot = Vector3.Dot(from, to);
        if (dot < -0.999999f)
        {
            Vector3 side = Vector3.Cross(Vector3.UnitX, from);
            return About(side.LengthSquared() < 1e-6f ? Vector3.Cross(Vector3.UnitY, from) : side, 180);
        }
        Vector3 axis = Vector3.Cross(from, to);
        return Quaternion.Normalize(new Quaternion(axis, 1 + dot));
    }

    /// <summary>Turns z toward a direction, with y as near as can be to <paramref name="up"/>.</summary>
    public static Quaternion Look(Vector3 forward, Vector3 up)
    {
        if (forward.LengthSquared() < 1e-12f) return Quaternion.Identity;
        Vector3 z = Vector3.Normalize(forward), x = Vector3.Cross(up, z);
        if (x.LengthSquared() < 1e-10f) return FromTo(Vector3.UnitZ, z);
        x = Vector3.Normalize(x);
        Vector3 y = Vector3.Cross(z, x);
        return Quaternion.Normalize(Quaternion.CreateFromRotationMatrix(new Matrix4x4(x.X, x.Y, x.Z, 0, y.X, y.Y, y.Z, 0, z.X, z.Y, z.Z, 0, 0, 0, 0, 1)));
    }
}
