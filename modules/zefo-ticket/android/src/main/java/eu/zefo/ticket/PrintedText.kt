package eu.zefo.ticket

import android.graphics.Bitmap
import com.google.android.gms.tasks.Tasks
import com.google.mlkit.vision.common.InputImage
import com.google.mlkit.vision.text.Text
import com.google.mlkit.vision.text.TextRecognition
import com.google.mlkit.vision.text.latin.TextRecognizerOptions
import kotlin.math.cos
import kotlin.math.hypot
import kotlin.math.sin

/** What is printed on a photo, line by line; "" when nothing is legible. */
internal fun printedText(photo: Bitmap): String {
  val found = TextRecognition.getClient(TextRecognizerOptions.DEFAULT_OPTIONS).use { recognizer ->
    Tasks.await(recognizer.process(InputImage.fromBitmap(photo, 0)))
  }
  return inRows(found.textBlocks.flatMap { it.lines })
}

/** A piece of a printed line: how far along the line, how far down the ticket, and how high its letters are. */
private class Piece(val text: String, val along: Double, val down: Double, val height: Double)

/**
 * A ticket has its labels on the left and its figures on the right, which are recognised as blocks of their own.
 * Here what stands on one printed line comes together again, also on a ticket that was held askew.
 */
private fun inRows(lines: List<Text.Line>): String {
  val angles = lines.map { it.angle }.sorted()
  val askew = Math.toRadians((angles.getOrNull(angles.size / 2) ?: 0f).toDouble())
  val rows = mutableListOf<MutableList<Piece>>()
  for (piece in lines.mapNotNull { pieceOf(it, askew) }.sortedBy { it.down }) {
    val row = rows.lastOrNull()
    val before = row?.last()
    if (before != null && piece.down - before.down < minOf(piece.height, before.height) / 2) row.add(piece)
    else rows.add(mutableListOf(piece))
  }
  return rows.joinToString("\n") { row -> row.sortedBy { it.along }.joinToString(" ") { it.text } }
}

private fun pieceOf(line: Text.Line, askew: Double): Piece? {
  val corners = line.cornerPoints ?: return null
  if (corners.size < 4) return null
  val x = corners.sumOf { it.x } / corners.size.toDouble()
  val y = corners.sumOf { it.y } / corners.size.toDouble()
  val (topLeft, _, _, bottomLeft) = corners
  return Piece(
    text = line.text,
    along = x * cos(askew) + y * sin(askew),
    down = y * cos(askew) - x * sin(askew),
    height = hypot((bottomLeft.x - topLeft.x).toDouble(), (bottomLeft.y - topLeft.y).toDouble()),
  )
}
